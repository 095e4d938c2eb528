import { ViewTypes } from '@/client/constants/views';
import { select } from '@/platform/device';

/** So far the cover shrinks while its page is scrolled. */
const FOLD = 96;

/** The height of a cover that has shrunk to a top bar. */
export const getNavbarHeight = (): number =>
  select({ android: ViewTypes.ANDROID_TOP_PORTRAIT, ios: ViewTypes.IOS_TOP_PORTRAIT }) ?? 0;

/** The height of a whole cover, and so the room that the page below it keeps free. */
export const getCoverHeight = (): number =>
  getNavbarHeight() + FOLD + (select({ android: 0, ios: ViewTypes.STATUS_BAR_HEIGHT }) ?? 0);
