import { combine, keyReducer } from '@/store/reducers/create';
import type { PreferencesState } from '@/store/state';

export const preferences = combine<PreferencesState>({
  myPreferences: keyReducer<PreferencesState['myPreferences']>({}, {}),
  devicePreferences: keyReducer<PreferencesState['devicePreferences']>({}, {}),
});
