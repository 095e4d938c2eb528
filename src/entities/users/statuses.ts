import { UserTypes } from '@/client/action-types/users';
import type { Dispatch, PlainThunk, Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import type { StatusRecord } from '@/client/records';
import { perSession } from '@/common/per-session';
import { debounce } from '@/common/timing';
import { request } from '@/entities/request';

const BATCH_WAIT = 20;

export const getStatusesByIds = (userIds: string[]) =>
  request({
    call: () => Client4.getStatusesByIds(userIds),
    store: (statuses) => ({ type: UserTypes.RECEIVED_STATUSES, data: statuses }),
  });

export const setStatus = (status: StatusRecord): Thunk<StatusRecord> =>
  request({
    call: async () => {
      await Client4.updateStatus(status);
      return status;
    },
    store: () => ({ type: UserTypes.RECEIVED_STATUS, data: status }),
  });

// --- Many pictures at once ---

const waiting = perSession(() => new Set<string>());

const requestWaiting = debounce((dispatch: Dispatch) => {
  if (waiting.current.size) void dispatch(getStatusesByIds([...waiting.current]));
  waiting.current.clear();
}, BATCH_WAIT);

const loadWaiting: PlainThunk = (dispatch) => requestWaiting(dispatch);

/** For everything that shows one user's status: what is dispatched within a moment goes out as one request. */
export function getStatusesByIdsBatchedDebounced(userId: string): PlainThunk {
  waiting.current.add(userId);
  return loadWaiting;
}

// --- While the app is open ---

let refresh: ReturnType<typeof setInterval> | undefined;

export const startPeriodicStatusUpdates = (): Thunk<true> => async (dispatch, getState) => {
  clearInterval(refresh);
  refresh = setInterval(() => {
    const userIds = Object.keys(getState().entities.users.statuses);
    if (userIds.length) void dispatch(getStatusesByIds(userIds));
  }, General.STATUS_INTERVAL);
  return { data: true };
};

export const stopPeriodicStatusUpdates = (): Thunk<true> => async () => {
  clearInterval(refresh);
  return { data: true };
};
