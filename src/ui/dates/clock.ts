import { createSelector } from 'reselect';
import { Preferences } from '@/client/constants/preferences';
import { getCurrentUser } from '@/entities/base';
import { getBool } from '@/entities/preferences/selectors';
import { isTimezoneEnabled } from '@/shell/device/time-zone';
import type { StoreState } from '@/store/state';
import { getUserCurrentTimezone } from '@/ui/dates/time-zones';

const has24Hours = (state: StoreState): boolean =>
  getBool(state, Preferences.CATEGORY_DISPLAY_SETTINGS, Preferences.USE_MILITARY_TIME);

/** The zone that the user has chosen; null is that of the device, also where the device does not know the chosen one. */
export const getTimeZone = createSelector(
  (state: StoreState) => (isTimezoneEnabled(state) && getUserCurrentTimezone(getCurrentUser(state)?.timezone)) || null,
  (zone) => {
    try {
      return zone && new Intl.DateTimeFormat('en', { timeZone: zone }) && zone;
    } catch {
      return null;
    }
  },
);

/** The clock on which the user reads when a message was written. */
export const getClock = createSelector([has24Hours, getTimeZone], (is24Hours, timeZone) => ({
  hour12: !is24Hours,
  timeZone,
}));

export type Clock = ReturnType<typeof getClock>;
