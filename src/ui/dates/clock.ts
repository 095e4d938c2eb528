import { createSelector } from 'reselect';
import { Preferences } from '@/client/constants/preferences';
import { getCurrentUser } from '@/entities/base';
import { getBool } from '@/entities/preferences/selectors';
import { isTimezoneEnabled } from '@/shell/device/time-zone';
import type { StoreState } from '@/store/state';
import { getUserCurrentTimezone, makeMoveToZone } from '@/ui/dates/time-zones';

const has24Hours = (state: StoreState): boolean =>
  getBool(state, Preferences.CATEGORY_DISPLAY_SETTINGS, Preferences.USE_MILITARY_TIME);

/** Servers learn of new zones before phones do. */
function isKnown(zone: string): boolean {
  try {
    return Boolean(new Intl.DateTimeFormat('en', { timeZone: zone }));
  } catch {
    return false;
  }
}

/** The zone that the user has chosen; null is that of the device, also where the device does not know the chosen one. */
export const getTimeZone = createSelector(
  (state: StoreState) => (isTimezoneEnabled(state) && getUserCurrentTimezone(getCurrentUser(state)?.timezone)) || null,
  (zone) => (zone && isKnown(zone) ? zone : null),
);

/** Moves a time so that the device's calendar shows it as one of the user's own zone. */
export const getMoveToZone = createSelector(
  // The device itself may have travelled.
  [getTimeZone, () => new Date().getTimezoneOffset()],
  makeMoveToZone,
);

/** The clock on which the user reads when a message was written. */
export const getClock = createSelector([has24Hours, getTimeZone], (is24Hours, timeZone) => ({
  hour12: !is24Hours,
  timeZone,
}));

export type Clock = ReturnType<typeof getClock>;
