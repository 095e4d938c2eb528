import { PreferenceTypes } from '@/client/action-types/preferences';
import { UserTypes } from '@/client/action-types/users';
import type { Dict, PreferenceRecord } from '@/client/records';
import { getPreferenceKey } from '@/common/preference-key';
import { combine, each, keyReducer, type With } from '@/store/reducers/create';
import { omit, putAll } from '@/store/reducers/maps';
import type { DevicePreference, PreferencesState } from '@/store/state';

type Preferences = Dict<PreferenceRecord>;

const keyOf = ({ category, name }: { category: string; name: string }) => getPreferenceKey(category, name);

export const preferences = combine<PreferencesState>({
  myPreferences: keyReducer<Preferences>(
    {},
    {
      [PreferenceTypes.RECEIVED_ALL_PREFERENCES]: (_, { data = [] }) => putAll({}, data, keyOf),
      [UserTypes.LOGIN]: (_, { data }) => putAll({}, data.preferences, keyOf),
      [PreferenceTypes.RECEIVED_PREFERENCES]: (state, { data = [] }) => putAll(state, data, keyOf),
      [PreferenceTypes.DELETED_PREFERENCES]: (state, { data = [] }) => omit(state, ...data.map(keyOf)),
    },
  ),
  devicePreferences: keyReducer<Dict<DevicePreference>>(
    {},
    each(
      [
        PreferenceTypes.CATEGORY_HIDE_WELCOME,
        PreferenceTypes.CATEGORY_HIDE_USER_MILESTONE_FROM_HOME,
        PreferenceTypes.CHANGE_NATIVE_THEME,
      ],
      (state, { data }: With<{ data: DevicePreference[] }>) => putAll(state, data, keyOf),
    ),
  ),
});
