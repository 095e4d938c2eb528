import { createSelector } from 'reselect';
import { General } from '@/client/constants/general';
import { Preferences } from '@/client/constants/preferences';
import type { Dict, PreferenceRecord } from '@/client/records';
import { createIdsSelector } from '@/common/selectors';
import { getCurrentUserId } from '@/entities/base';
import { getConfig } from '@/entities/general/selectors';
import { getPreferenceKey, getPreferencesByCategory, getPreferenceValue } from '@/entities/preferences/helpers';
import { type Theme, themes } from '@/entities/preferences/theme';
import type { DevicePreference, StoreState } from '@/store/state';

export const getMyPreferences = (state: StoreState): Dict<PreferenceRecord> => state.entities.preferences.myPreferences;
export const getDevicePreferences = (state: StoreState): Dict<DevicePreference> =>
  state.entities.preferences.devicePreferences;

export const getValue = (state: StoreState, category: string, name: string): string | undefined =>
  getPreferenceValue(getMyPreferences(state), category, name);
const getDeviceValue = (state: StoreState, category: string, name: string): string | boolean | undefined =>
  getDevicePreferences(state)[getPreferenceKey(category, name)]?.value;

export const get = (state: StoreState, category: string, name: string, defaultValue = ''): string =>
  getValue(state, category, name) ?? defaultValue;

/** Only the value "false" is false. */
export const getBool = (state: StoreState, category: string, name: string, defaultValue = false): boolean =>
  get(state, category, name, String(defaultValue)) !== 'false';

/** Whether lists of posts tell who came and went. */
export const getShowJoinLeave = (state: StoreState): boolean =>
  getBool(state, Preferences.CATEGORY_ADVANCED_SETTINGS, Preferences.ADVANCED_FILTER_JOIN_LEAVE, true);

/** A selector of a category's records, with a memory of its own. */
export const makeGetCategory = () =>
  createIdsSelector([getMyPreferences, (_: StoreState, category: string) => category], (preferences, category) => [
    ...getPreferencesByCategory(preferences, category).values(),
  ]);

export function recordsOf(category: string) {
  const getCategory = makeGetCategory();
  return (state: StoreState): PreferenceRecord[] => getCategory(state, category);
}

export const getDirectShowPreferences = recordsOf(Preferences.CATEGORY_DIRECT_CHANNEL_SHOW);
export const getGroupShowPreferences = recordsOf(Preferences.CATEGORY_GROUP_CHANNEL_SHOW);

/** The names of the records that are switched on. */
export const namesOf = (getRecords: (state: StoreState) => PreferenceRecord[]) =>
  createIdsSelector([getRecords], (records) =>
    records.filter(({ name, value }) => value === 'true' && name).map(({ name }) => name),
  );

export const getFavoritesPreferences = namesOf(recordsOf(Preferences.CATEGORY_FAVORITE_CHANNEL));

export const getVisibleTeammate = namesOf(getDirectShowPreferences);
export const getVisibleGroupIds = namesOf(getGroupShowPreferences);

/** How people are named: one of `General.TEAMMATE_NAME_DISPLAY`. */
export const getTeammateNameDisplaySetting = (state: StoreState): string =>
  getValue(state, Preferences.CATEGORY_DISPLAY_SETTINGS, Preferences.NAME_NAME_FORMAT) ??
  (getConfig(state).TeammateNameDisplay || General.TEAMMATE_NAME_DISPLAY.SHOW_USERNAME);

const namedTheme = (value: unknown): Theme | null => {
  if (!value) return null;
  return value === General.THEME.DARK ? themes.dark : themes.default;
};

const getAccountTheme = (state: StoreState): Theme | null =>
  namedTheme(get(state, Preferences.CATEGORY_NATIVE_THEME, getCurrentUserId(state)));

const getDeviceTheme = (state: StoreState): Theme =>
  namedTheme(getDeviceValue(state, Preferences.CATEGORY_NATIVE_THEME, '')) ??
  (getConfig(state).DefaultTheme === 'dark' ? themes.dark : themes.default);

/** The account's choice wins over the device's, and that over the server's. */
export const getTheme = createSelector(
  [getAccountTheme, getDeviceTheme],
  (account, device): Theme => ({ ...device, ...account }),
);

export const getLanguagePreferences = (state: StoreState): string =>
  get(state, Preferences.CATEGORY_LANGUAGE_SETTINGS, getCurrentUserId(state));

/** Whether the user has closed the card that asks for a full profile. */
export const getHidePreferences = (state: StoreState): string | boolean | undefined =>
  getDeviceValue(state, Preferences.CATEGORY_HIDE_USER_MILESTONE_FROM_HOME, getCurrentUserId(state));

export const isSkippedSelectServerScreen = (state: StoreState): string | boolean | undefined =>
  getDeviceValue(state, Preferences.CATEGORY_HIDE_WELCOME, '');
