import dayjs from 'dayjs';
import timezone from 'dayjs/plugin/timezone';
import utc from 'dayjs/plugin/utc';
import { createSelector } from 'reselect';
import type { Thunk } from '@/client/actions/types';
import { getCurrentUserId, getUsers } from '@/entities/base';
import { getConfig } from '@/entities/general/selectors';
import { updateMe } from '@/entities/users/changes';
import { timeZone } from '@/platform/device';
import type { StoreState } from '@/store/state';

dayjs.extend(utc);
dayjs.extend(timezone);

export type UserTimezone = { useAutomaticTimezone: boolean; automaticTimezone: string; manualTimezone: string };

const followsDevice: UserTimezone = { useAutomaticTimezone: true, automaticTimezone: '', manualTimezone: '' };

export const getUserTimezone = createSelector(
  [(state: StoreState, userId: string) => getUsers(state)[userId]?.timezone],
  (stored): UserTimezone =>
    stored
      ? { ...followsDevice, ...stored, useAutomaticTimezone: stored.useAutomaticTimezone === 'true' }
      : followsDevice,
);

export const isTimezoneEnabled = (state: StoreState): boolean => getConfig(state).ExperimentalTimezone === 'true';

export const getDeviceTimezone = (): string => timeZone();
export const getDeviceTimezoneAsync = async (): Promise<string> => timeZone();

/** Minutes ahead of UTC, now. */
export const getDeviceUtcOffset = (): number => dayjs().utcOffset();
export const getUtcOffsetForTimeZone = (zone: string): number => dayjs().tz(zone).utcOffset();

/** Tells the server where the device is, for people whose time zone follows it. */
export const autoUpdateTimezone =
  (deviceTimezone: string): Thunk<true> =>
  async (dispatch, getState) => {
    const userId = getCurrentUserId(getState());
    const { useAutomaticTimezone, automaticTimezone, manualTimezone } = getUserTimezone(getState(), userId);
    if (userId && useAutomaticTimezone && automaticTimezone !== deviceTimezone) {
      const moved = { useAutomaticTimezone: 'true', automaticTimezone: deviceTimezone, manualTimezone };
      void dispatch(updateMe({ timezone: moved }));
    }
    return { data: true };
  };
