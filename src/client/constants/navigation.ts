import { mirror } from '@/client/mirror';

/** Names of app events that concern navigation and the session. The app's own code writes them as `AppEvents` does. */
export const NavigationTypes = mirror(
  'NAVIGATION_RESET',
  'CACHE_CLEAR',
  'NAVIGATION_CLOSE_MODAL',
  'NAVIGATION_NO_TEAMS',
  'RESTART_APP',
  'NAVIGATION_ERROR_TEAMS',
  'NAVIGATION_SHOW_OVERLAY',
  'CLOSE_MAIN_SIDEBAR',
  'MAIN_SIDEBAR_DID_CLOSE',
  'MAIN_SIDEBAR_DID_OPEN',
  'CLOSE_SETTINGS_SIDEBAR',
  'BLUR_POST_TEXTBOX',
);

export const DeepLinkTypes = { CHANNEL: 'channel', PERMALINK: 'permalink', OTHER: 'other' } as const;

/** An item of a list counts as seen when all of it is on the screen. */
export const ListTypes = {
  VISIBILITY_CONFIG_DEFAULTS: { itemVisiblePercentThreshold: 100, waitForInteraction: false },
  VISIBILITY_SCROLL_DOWN: 'down',
  VISIBILITY_SCROLL_UP: 'up',
} as const;
