import { Preferences } from '@/client/constants/preferences';
import type { Dict, PreferenceRecord } from '@/client/records';
import { getPreferenceKey } from '@/common/preference-key';

export { getPreferenceKey };

export const buildPreference = (category: string, userId: string, name: string, value = 'true'): PreferenceRecord => ({
  user_id: userId,
  category,
  name,
  value,
});

export const getPreferenceValue = (
  preferences: Dict<PreferenceRecord>,
  category: string,
  name: string,
): string | undefined => preferences[getPreferenceKey(category, name)]?.value;

/** A time that is kept as text; 0 when there is none. */
export const getPreferenceTime = (preferences: Dict<PreferenceRecord>, category: string, name: string): number =>
  Number.parseInt(getPreferenceValue(preferences, category, name) ?? '', 10) || 0;

/** The records of a category by name, in the order of the map. */
export function getPreferencesByCategory<T = PreferenceRecord>(preferences: Dict<T>, category: string): Map<string, T> {
  const prefix = getPreferenceKey(category, '');
  return new Map(
    Object.entries(preferences).flatMap(([key, record]) =>
      key.startsWith(prefix) ? [[key.slice(prefix.length), record] as const] : [],
    ),
  );
}

/** Whether a user is blocked. The record counts, whatever its value. */
export const isUserBlocked = (userId: string, myPreferences: Dict<PreferenceRecord>): boolean =>
  getPreferenceKey(Preferences.CATEGORY_BLOCK_USER, userId) in myPreferences;
