import { GeneralTypes } from '@/client/action-types/general';
import { RoleTypes, UserTypes } from '@/client/action-types/users';
import { batchActions } from '@/client/actions/batch';
import type { BatchAction, PlainThunk, StoreAction, Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import { ViewTypes } from '@/client/constants/views';
import type { RoleRecord, UserRecord } from '@/client/records';
import { isSessionLost, toError } from '@/common/errors';
import { EventEmitter } from '@/common/events';
import { getPreferenceKey } from '@/common/preference-key';
import { AppConfig } from '@/config';
import { getCurrentUser, getCurrentUserId } from '@/entities/base';
import { getConfig } from '@/entities/general/selectors';
import { getDataRetentionPolicy } from '@/entities/general/server';
import { getStatusForUserId } from '@/entities/users/selectors';
import { autoUpdateTimezone, getDeviceTimezoneAsync, isTimezoneEnabled } from '@/shell/device/time-zone';
import { setAppCredentials } from '@/shell/session/credentials';
import { endOnServer } from '@/shell/session/end-on-server';
import { tellOfLostSession } from '@/shell/session/lost-session';
import type { LoginBundle } from '@/store/login-bundle';
import type { StoreState } from '@/store/state';

/** The bundle of a reload always has its user. */
export type LoadedSession = LoginBundle & { user: UserRecord };

async function getRoles(roleTexts: readonly string[]): Promise<RoleRecord[]> {
  const names = [...new Set(roleTexts.flatMap((roles) => roles.split(' ')))];
  return names.length ? Client4.getRolesByNames(names) : [];
}

async function loadBundle(user: UserRecord): Promise<LoadedSession> {
  const [teams, teamMembers, teamUnreads, preferences, config, subscribedChannels, industries, occupations] =
    await Promise.all([
      Client4.getMyTeams(),
      Client4.getMyTeamMembers(),
      Client4.getMyTeamUnreads(),
      Client4.getMyPreferences(),
      Client4.getClientConfigOld(),
      Client4.getSubscribedChannels(user.id),
      Client4.getIndustries(),
      Client4.getOccupations(),
    ]);
  const url = Client4.getUrl();
  const roles = await getRoles([user.roles, ...teamMembers.map((member) => member.roles)]);
  return {
    user,
    url,
    config,
    teams,
    teamMembers,
    teamUnreads,
    preferences,
    subscribedChannels,
    industries,
    occupations,
    roles,
  };
}

/** The loaded session with what has been saved since `before`: that is newer than what was on its way. */
export function withSavedMeanwhile(session: LoadedSession, before: StoreState, now: StoreState): LoadedSession {
  const me = getCurrentUser(now);
  const isNewer = me?.id === session.user.id && me !== getCurrentUser(before) && me.update_at > session.user.update_at;
  const stored = before.entities.preferences.myPreferences;
  const current = now.entities.preferences.myPreferences;
  const kept = session.preferences.filter(({ category, name }) => {
    const key = getPreferenceKey(category, name);
    return !stored[key] || current[key];
  });
  const saved = Object.entries(current).flatMap(([key, preference]) =>
    preference && preference.value !== stored[key]?.value ? [preference] : [],
  );
  return { ...session, user: isNewer ? me : session.user, preferences: [...kept, ...saved] };
}

/** Reloads the whole session. With `skipDispatch` it is only handed back, for callers that store it their own way. */
export const loadMe =
  (user?: UserRecord, skipAttach = false, skipDispatch = false): Thunk<LoadedSession> =>
  async (dispatch, getState) => {
    const before = getState();
    const { deviceToken } = before.entities.general;
    if (deviceToken && !skipAttach && !skipDispatch) {
      // Without it no pushes come, but the session is as good as before. Nobody has to wait for it.
      Client4.attachDevice(deviceToken).catch((error: unknown) =>
        console.warn('The device could not be registered for pushes', error),
      );
    }

    let me: UserRecord;
    try {
      me = user ?? (await Client4.getMe());
    } catch (thrown) {
      const error = toError(thrown);
      await dispatch(forceLogoutIfNecessary(error));
      return { error };
    }

    try {
      Client4.setUserId(me.id);
      Client4.setUserRoles(me.roles);
      const loaded = await loadBundle(me);
      // Whoever stores it in another way does this then, too.
      const data = skipDispatch ? loaded : withSavedMeanwhile(loaded, before, getState());
      const actions: StoreAction[] = [{ type: UserTypes.LOGIN, data }];
      if (data.roles?.length) actions.push({ type: RoleTypes.RECEIVED_ROLES, data: data.roles });
      if (!skipDispatch) dispatch(batchActions(actions, 'BATCH_LOAD_ME'));
      return { data };
    } catch (thrown) {
      return { error: toError(thrown) };
    }
  };

/** The own record and all its roles in one update, for when the server says that it has changed. */
export const getMe = (): Thunk<{ me: UserRecord; roles: RoleRecord[] }> => async (dispatch) => {
  try {
    const me = await Client4.getMe();
    const roles = await getRoles([me.roles]);
    const actions: StoreAction[] = [{ type: UserTypes.RECEIVED_ME, data: me }];
    if (roles.length) actions.push({ type: RoleTypes.RECEIVED_ROLES, data: roles });
    dispatch(batchActions(actions, 'BATCH_GET_ME'));
    return { data: { me, roles } };
  } catch (thrown) {
    return { error: toError(thrown) };
  }
};

// --- Signing in

/** Stores the session on the device and brings what only a signed-in person needs up to date. */
export const completeLogin =
  (user: UserRecord, deviceToken: string): Thunk<true> =>
  async (dispatch, getState) => {
    await setAppCredentials(deviceToken, user.id, Client4.getToken(), Client4.getUrl());
    if (isTimezoneEnabled(getState())) void dispatch(autoUpdateTimezone(await getDeviceTimezoneAsync()));
    if (getConfig(getState()).DataRetentionEnableMessageDeletion === 'true') void dispatch(getDataRetentionPolicy());
    else dispatch({ type: GeneralTypes.RECEIVED_DATA_RETENTION_POLICY, data: {} });
    return { data: true };
  };

// --- Signing out

/**
 * The one way out. The server is told with the session that is about to go; what is on the device is removed by the
 * listener of the event, whether the server answers or not.
 */
export const logout =
  (skipServer = false): Thunk<true> =>
  async () => {
    // All guests share one session, which goes on for the others.
    const isShared = AppConfig.GuestToken !== '' && Client4.getToken() === AppConfig.GuestToken;
    if (!skipServer && !isShared) void endOnServer();
    EventEmitter.emit('NAVIGATION_RESET');
    return { data: true };
  };

let ending: Promise<void> | null = null;

/** Signs out of a session that has ended elsewhere. Several refused requests can tell of it; the person hears it once. */
export const endLostSession =
  (skipServer = true): PlainThunk<Promise<void>> =>
  (dispatch) => {
    ending ??= dispatch(tellOfLostSession())
      .then(() => dispatch(logout(skipServer)))
      .then(() => {
        ending = null;
      });
    return ending;
  };

/** Signs out when the error says that the session is over, unless it is what a late request is told after the sign-out. */
export const forceLogoutIfNecessary =
  (thrown: unknown): PlainThunk<Promise<boolean>> =>
  async (dispatch) => {
    if (!isSessionLost(toError(thrown)) || !Client4.hasSession()) return false;
    await dispatch(endLostSession());
    return true;
  };

export const setCurrentUserStatusOffline = (): PlainThunk => (dispatch, getState) => {
  const userId = getCurrentUserId(getState());
  if (getStatusForUserId(getState(), userId) === General.OFFLINE) return;
  dispatch({ type: UserTypes.RECEIVED_STATUS, data: { user_id: userId, status: General.OFFLINE } });
};

// --- The second factor

let isMfaPreflightDone = false;

/**
 * Whether the person has been asked for the code already, so that a refusal is a wrong code. For a host's own sign-in: the
 * app's screen of the code is the only one that tells of wrong codes, and needs no flag.
 */
export const getMfaPreflightDone = (): boolean => isMfaPreflightDone;
export const setMfaPreflightDone = (done: boolean): void => {
  isMfaPreflightDone = done;
};

// --- Another server

export const setServerUrl = (serverUrl: string) => ({ type: ViewTypes.SERVER_URL_CHANGED, serverUrl });

/** The old server's configuration must not be taken for that of the new one. */
export const handleServerUrlChanged = (serverUrl: string): BatchAction =>
  batchActions([{ type: GeneralTypes.CLIENT_CONFIG_RESET }, setServerUrl(serverUrl)], 'BATCH_SERVER_URL_CHANGED');
