/** The colours that both themes have. */
const sharedColors = {
  primaryMain: '#00AAB4',
  primaryDark: '#00718F',
  primaryLight: '#00C8DC',
  secondaryDark: '#FFAA00',
  secondaryMain: '#FFC800',
  tertiaryMain: '#F55536',
  absoluteWhite: '#FFFFFF',
  stateAlert: '#FFC82C',
  statePositive: '#13CE66',
  stateInfo: '#1FB6FF',
  stateNegative: '#FF4949',
  overlay: '#00000063',
  googleButtonColor: '#5383EC',
  facebookButtonColor: '#3C5A99',
} as const;

/**
 * The two built-in themes, reachable as `Preferences.THEMES.default` and
 * `Preferences.THEMES.dark`. Each spreads `sharedColors` first and then adds the same eight names,
 * so every colour can be read from either theme; a name added to one has to be added to the other.
 * An entry written after the spread would win over a shared one of the same name. `absoluteDark`
 * and `absoluteLight` follow the theme: in the dark one `absoluteDark` is `#FFFFFF` and
 * `absoluteLight` is `#121212`, while the shared `absoluteWhite` stays `#FFFFFF` in both. `as
 * const` makes the values read-only for the compiler but freezes nothing at run time.
 */
const themes = {
  default: {
    type: 'light',
    codeTheme: 'zarn-light',
    colors: {
      ...sharedColors,
      layoutTop: '#FFFFFF',
      layoutBottom: '#F7F7F7',
      layoutDivider: '#EDEDED',
      textHighlighted: '#262626',
      textMuted: '#7A7A7A',
      textDisabled: '#ADADAD',
      absoluteDark: '#000000',
      absoluteLight: '#FFFFFF',
    },
  },
  dark: {
    type: 'dark',
    codeTheme: 'zarn-dark',
    colors: {
      ...sharedColors,
      layoutTop: '#262626',
      layoutBottom: '#1F1F1F',
      layoutDivider: '#313131',
      textHighlighted: '#F5F5F5',
      textMuted: '#A6A6A6',
      textDisabled: '#757575',
      absoluteDark: '#FFFFFF',
      absoluteLight: '#121212',
    },
  },
} as const;

/** What the server keeps for a user under a category and a name, and the built-in themes. */
export const Preferences = {
  // Categories
  CATEGORY_CHANNEL_OPEN_TIME: 'channel_open_time',
  CATEGORY_CHANNEL_APPROXIMATE_VIEW_TIME: 'channel_approximate_view_time',
  CATEGORY_DIRECT_CHANNEL_SHOW: 'direct_channel_show',
  CATEGORY_GROUP_CHANNEL_SHOW: 'group_channel_show',
  CATEGORY_FLAGGED_POST: 'flagged_post',
  CATEGORY_FAVORITE_CHANNEL: 'favorite_channel',
  CATEGORY_AUTO_RESET_MANUAL_STATUS: 'auto_reset_manual_status',
  CATEGORY_NOTIFICATIONS: 'notifications',
  CATEGORY_BLOCK_USER: 'block',
  CATEGORY_DISPLAY_SETTINGS: 'display_settings',
  CATEGORY_SIDEBAR_SETTINGS: 'sidebar_settings',
  CATEGORY_ADVANCED_SETTINGS: 'advanced_settings',
  CATEGORY_THEME: 'theme',
  CATEGORY_NATIVE_THEME: 'native_theme',
  CATEGORY_HIDE_USER_MILESTONE_FROM_HOME: 'hide_user_milestone',
  CATEGORY_HIDE_WELCOME: 'hide_welcome_screen',
  CATEGORY_LANGUAGE_SETTINGS: 'language_settings',

  // Names and their values
  COMMENTS: 'comments',
  COMMENTS_ANY: 'any',
  COMMENTS_ROOT: 'root',
  COMMENTS_NEVER: 'never',
  EMAIL: 'email',
  EMAIL_INTERVAL: 'email_interval',
  // Seconds between e-mail notifications
  INTERVAL_IMMEDIATE: 30,
  INTERVAL_FIFTEEN_MINUTES: 900,
  INTERVAL_HOUR: 3600,
  INTERVAL_NEVER: 0,
  INTERVAL_NOT_SET: -1,
  NAME_NAME_FORMAT: 'name_format',
  DISPLAY_PREFER_NICKNAME: 'nickname_full_name',
  DISPLAY_PREFER_FULL_NAME: 'full_name',
  DISPLAY_PREFER_USERNAME: 'username',
  MENTION_KEYS: 'mention_keys',
  USE_MILITARY_TIME: 'use_military_time',
  ADVANCED_FILTER_JOIN_LEAVE: 'join_leave',
  ADVANCED_CODE_BLOCK_ON_CTRL_ENTER: 'code_block_ctrl_enter',
  ADVANCED_SEND_ON_CTRL_ENTER: 'send_on_ctrl_enter',

  THEMES: themes,
} as const;
