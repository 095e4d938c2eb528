import { PreferenceTypes } from '@/client/action-types/preferences';
import { bindClientFunc } from '@/client/actions/helpers';
import type { StoreAction, Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import type { General } from '@/client/constants/general';
import { Preferences } from '@/client/constants/preferences';
import type { PreferenceRecord } from '@/client/records';
import { type ActionError, toError } from '@/common/errors';
import { inTurn } from '@/common/in-turn';
import { perSession } from '@/common/per-session';
import { getPreferenceKey } from '@/common/preference-key';
import { getCurrentUserId } from '@/entities/base';
import { buildPreference } from '@/entities/preferences/helpers';
import { getMyPreferences as selectMyPreferences } from '@/entities/preferences/selectors';
import type { Theme } from '@/entities/preferences/theme';
import { storing } from '@/entities/request';

export const getMyPreferences = () =>
  bindClientFunc({
    clientFunc: Client4.getMyPreferences,
    onRequest: PreferenceTypes.MY_PREFERENCES_REQUEST,
    onSuccess: [PreferenceTypes.RECEIVED_ALL_PREFERENCES, PreferenceTypes.MY_PREFERENCES_SUCCESS],
    onFailure: PreferenceTypes.MY_PREFERENCES_FAILURE,
  });

const received = (data: PreferenceRecord[]): StoreAction => ({ type: PreferenceTypes.RECEIVED_PREFERENCES, data });
const deleted = (data: PreferenceRecord[]): StoreAction => ({ type: PreferenceTypes.DELETED_PREFERENCES, data });

type Change = {
  show: (preferences: PreferenceRecord[]) => StoreAction;
  send: (userId: string, preferences: PreferenceRecord[]) => Promise<unknown>;
};

type Underway = { confirmed: PreferenceRecord | undefined; requests: number };

/** What the server holds of the choices that it is just being asked to change. */
const underway = perSession(() => new Map<string, Underway>());

/** Until the server has answered, what the user wants shows, and not what an event tells of an earlier choice. */
export const withoutUnderway = (preferences: PreferenceRecord[], areDeleted = false): PreferenceRecord[] =>
  preferences.filter((preference) => {
    const state = underway.current.get(getPreferenceKey(preference.category, preference.name));
    if (state) state.confirmed = areDeleted ? undefined : preference;
    return !state;
  });

/**
 * Shows the choices at once. When the server refuses them, those come back that it has confirmed, except where another
 * choice has been made meanwhile.
 */
const change =
  ({ show, send }: Change, userId: string, preferences: PreferenceRecord[]): Thunk<true> =>
  async (dispatch, getState) => {
    const signedIn = getCurrentUserId(getState());
    const before = selectMyPreferences(getState());
    dispatch(show(preferences));
    const shown = selectMyPreferences(getState());
    const changes = preferences.map(({ category, name }) => {
      const key = getPreferenceKey(category, name);
      const state: Underway = underway.current.get(key) ?? { confirmed: before[key], requests: 0 };
      state.requests += 1;
      underway.current.set(key, state);
      return { key, state, record: buildPreference(category, userId, name, '') };
    });

    let error: ActionError | undefined;
    try {
      await inTurn(
        changes.map(({ key }) => `preference ${key}`),
        () => send(userId, preferences),
      );
      for (const { key, state } of changes) state.confirmed = shown[key];
    } catch (thrown) {
      error = toError(thrown);
    }
    for (const { key, state } of changes) {
      state.requests -= 1;
      if (!state.requests) underway.current.delete(key);
    }
    if (!error) return { data: true };

    const now = selectMyPreferences(getState());
    // Somebody else may be signed in by now.
    const isSameUser = getCurrentUserId(getState()) === signedIn;
    const refused = isSameUser ? changes.filter(({ key }) => now[key] === shown[key]) : [];
    const added = refused.filter(({ state }) => !state.confirmed).map(({ record }) => record);
    const earlier = refused.flatMap(({ state }) => state.confirmed ?? []);
    if (added.length) dispatch(deleted(added));
    if (earlier.length) dispatch(received(earlier));
    return { error };
  };

export const savePreferences = (userId: string, preferences: PreferenceRecord[]): Thunk<true> =>
  change({ show: received, send: Client4.savePreferences }, userId, preferences);

export const deletePreferences = (userId: string, preferences: PreferenceRecord[]): Thunk<true> =>
  change({ show: deleted, send: Client4.deletePreferences }, userId, preferences);

export const saveTheme =
  (teamId: string | undefined, theme: Theme): Thunk<true> =>
  async (dispatch, getState) => {
    const userId = getCurrentUserId(getState());
    const value = JSON.stringify(theme);
    return dispatch(
      savePreferences(userId, [buildPreference(Preferences.CATEGORY_THEME, userId, teamId || '', value)]),
    );
  };

// --- Choices that stay on this device ---

type DeviceChoice = (typeof PreferenceTypes)[
  | 'CATEGORY_HIDE_USER_MILESTONE_FROM_HOME'
  | 'CATEGORY_HIDE_WELCOME'
  | 'CHANGE_NATIVE_THEME'];

const keepOnDevice = (type: DeviceChoice, category: string, name: string, value: string | boolean) =>
  storing({ type, data: [{ category, name, value }] });

type ThemeName = (typeof General.THEME)[keyof typeof General.THEME];

export const switchTheme = (value: ThemeName) =>
  keepOnDevice(PreferenceTypes.CHANGE_NATIVE_THEME, Preferences.CATEGORY_NATIVE_THEME, '', value);
export const hideUserProfileMilestoneFromHome = (userId: string) =>
  keepOnDevice(
    PreferenceTypes.CATEGORY_HIDE_USER_MILESTONE_FROM_HOME,
    Preferences.CATEGORY_HIDE_USER_MILESTONE_FROM_HOME,
    userId,
    true,
  );
export const skipSelectServerScreen = () =>
  keepOnDevice(PreferenceTypes.CATEGORY_HIDE_WELCOME, Preferences.CATEGORY_HIDE_WELCOME, '', true);
