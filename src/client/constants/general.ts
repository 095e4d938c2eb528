/** Values that the server and the app agree on, and the limits that the app keeps to. Times are milliseconds. */
export const General = {
  // Events, action types and store markers
  CONFIG_CHANGED: 'config_changed',
  SERVER_VERSION_CHANGED: 'server_version_changed',
  SWITCH_TO_DEFAULT_CHANNEL: 'switch_to_default_channel',
  REHYDRATED: 'app/REHYDRATED',
  STORE_REHYDRATION_COMPLETE: 'store_hydation_complete', // stored and compared in this spelling
  OFFLINE_STORE_PURGE: 'offline_store_purge',
  OFFLINE_STORE_RESET: 'offline_store_reset',

  // Sizes, limits and intervals
  PAGE_SIZE_DEFAULT: 60,
  PAGE_SIZE_MAXIMUM: 200,
  LOGS_PAGE_SIZE_DEFAULT: 10000,
  AUDITS_CHUNK_SIZE: 100,
  PROFILE_CHUNK_SIZE: 100,
  CHANNELS_CHUNK_SIZE: 50,
  TEAMS_CHUNK_SIZE: 50,
  JOBS_CHUNK_SIZE: 50,
  SEARCH_TIMEOUT_MILLISECONDS: 100,
  STATUS_INTERVAL: 60000,
  AUTOCOMPLETE_LIMIT_DEFAULT: 25,
  AUTOCOMPLETE_SPLIT_CHARACTERS: ['.', '-', '_'],
  DEFAULT_POST_EDIT_TIME_LIMIT: 300, // seconds
  MAX_USERS_IN_GM: 8, // the current user included
  MIN_USERS_IN_GM: 3,
  MAX_GROUP_CHANNELS_FOR_PROFILES: 50,
  MAX_LENGTH_FOR_BULLET_TEAMS_SECTION: 3,
  COMPANY_LIST_MAX_TRESHOLD: 3,

  // User statuses and notification values
  ONLINE: 'online',
  AWAY: 'away',
  DND: 'dnd',
  OFFLINE: 'offline',
  OUT_OF_OFFICE: 'ooo',
  MENTION: 'mention',
  PUSH_NOTIFY_APPLE_REACT_NATIVE: 'apple_rn',
  PUSH_NOTIFY_ANDROID_REACT_NATIVE: 'android_rn',

  // Roles (a record keeps them as names with blanks between) and scopes of permission settings
  SYSTEM_ADMIN_ROLE: 'system_admin',
  SYSTEM_USER_ROLE: 'system_user',
  SYSTEM_GUEST_ROLE: 'system_guest',
  SYSTEM_USER_ACCESS_TOKEN_ROLE: 'system_user_access_token',
  SYSTEM_POST_ALL_ROLE: 'system_post_all',
  SYSTEM_POST_ALL_PUBLIC_ROLE: 'system_post_all_public',
  TEAM_ADMIN_ROLE: 'team_admin',
  TEAM_USER_ROLE: 'team_user',
  TEAM_GUEST_ROLE: 'team_guest',
  CHANNEL_ADMIN_ROLE: 'channel_admin',
  CHANNEL_USER_ROLE: 'channel_user',
  CHANNEL_GUEST_ROLE: 'channel_guest',
  PERMISSIONS_ALL: 'all',
  PERMISSIONS_CHANNEL_ADMIN: 'channel_admin',
  PERMISSIONS_TEAM_ADMIN: 'team_admin',
  PERMISSIONS_SYSTEM_ADMIN: 'system_admin',

  // Values of server settings
  ALLOW_EDIT_POST_ALWAYS: 'always',
  ALLOW_EDIT_POST_NEVER: 'never',
  ALLOW_EDIT_POST_TIME_LIMIT: 'time_limit',
  RESTRICT_DIRECT_MESSAGE_ANY: 'any',
  RESTRICT_DIRECT_MESSAGE_TEAM: 'team',
  DISABLED: 'disabled',
  DEFAULT_ON: 'default_on',
  DEFAULT_OFF: 'default_off',
  TEAMMATE_NAME_DISPLAY: {
    SHOW_USERNAME: 'username',
    SHOW_NICKNAME_FULLNAME: 'nickname_full_name',
    SHOW_FULLNAME: 'full_name',
  },
  DEFAULT_AUTOLINKED_URL_SCHEMES: ['http', 'https', 'ftp', 'mailto', 'tel'],
  SPECIAL_MENTIONS: ['all', 'channel', 'here'],

  // Channels and teams
  OPEN_CHANNEL: 'O',
  PRIVATE_CHANNEL: 'P',
  DM_CHANNEL: 'D',
  GM_CHANNEL: 'G',
  BB_CHANNEL: 'B',
  DEFAULT_CHANNEL: 'general',
  STATIC_CHANNEL_NAMES: { GENERAL: 'general', RANDOM: 'random', BULLETIN: 'bulletin' },
  GLOBAL_TEAM: 'O',
  COMPANY_TEAM: 'C',
  HOME_CHANNEL_ID: { DEFAULT: 'thisisazarndefaultbulletin', HOT: 'yx313kpbrjn18d9uz58fdgqjrc' },
  HOME_CHANNEL_SORT_TYPE: { DEFAULT: 'new', HOT: 'hot' },

  // Locales and regions
  DEFAULT_LOCALE: 'mn',
  JAPAN_LOCALE: 'ja',
  ENGLISH_LOCALE: 'en',
  EMOJI_FLAG: { en: '🇲🇳', ja: '🇯🇵' },
  SUMMARY_REGION_NAME: { en: 'MN', ja: 'JP' },

  // The board, reviews, surveys and pictures
  VERIFY_EMAIL_PRIVATE: 'P',
  VERIFY_EMAIL_COMPANY: 'C',
  SEGMENTS: { PUBLIC_BOARD: 0, COMPANY_BOARD: 1, SEARCH: 2, DIRECT_MESSAGES: 3, NOTIFICATION: 4, JOB_BOARD: 5 },
  NOTIFICATION_TYPE: { POST_COMMENT: 0, POST_COMMENT_REPLY: 1, VOTE_POST: 2, VOTE_POST_COMMENT: 3 },
  FEEDBACK_TYPES: { WARN: 'warn', ERROR: 'error', INFO: 'info', SUCCESS: 'success' },
  THEME: { LIGHT: 'light', DARK: 'dark' },
  EMPLOYEE_TYPE: { PUBLIC_USER: 0, FORMER_EMPLOYEE: 1, CURRENT_EMPLOYEE: 2 },
  COMPANY_REVIEW: { DESCRIPTION_MIN_LENGTH: 60, DESCRIPTION_MAX_LENGTH: 255 },
  SURVEY_QUESTION_TYPE: { CHECKBOX: 'checkbox', RADIO_GROUP: 'radiogroup' },
  BANNER_RATIO: 160 / 414,
  COMPONENT_LANDSCAPE_RATIO: 0.625,
  COMPONENT_PORTRAIT_RATIO: 1.6,
} as const;

/** The lists of the board's home, which hold posts of many channels. */
export const HOME_FEEDS: readonly string[] = Object.values(General.HOME_CHANNEL_ID);
