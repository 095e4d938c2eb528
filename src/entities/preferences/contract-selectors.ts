import { createSelector } from 'reselect';
import { General } from '@/client/constants/general';
import { Preferences } from '@/client/constants/preferences';
import { getConfig } from '@/entities/general/selectors';
import { get, getBool, getTheme, getValue, namesOf, recordsOf } from '@/entities/preferences/selectors';
import type { Theme } from '@/entities/preferences/theme';
import { isRecord } from '@/platform/common';
import type { StoreState } from '@/store/state';

// What the app tells callers outside its own screens.

export type SidebarPreferences = {
  grouping: string;
  unreads_at_top: string;
  favorite_at_top: string;
  sorting: string;
};

export const getInt = (state: StoreState, category: string, name: string, defaultValue = 0): number =>
  Number.parseInt(get(state, category, name, String(defaultValue)), 10);

export const getUserBlockPreferences = namesOf(recordsOf(Preferences.CATEGORY_BLOCK_USER));

function parseArrangement(text: string | undefined): Partial<SidebarPreferences> | null {
  if (!text) return null;
  try {
    const value: unknown = JSON.parse(text);
    return isRecord(value) ? value : null;
  } catch {
    return null;
  }
}

const areUnreadsAtTop = (state: StoreState): boolean => {
  const grouping = getConfig(state).ExperimentalGroupUnreadChannels;
  if (grouping === General.DISABLED) return false;
  const byDefault = grouping === General.DEFAULT_ON;
  return getBool(state, Preferences.CATEGORY_SIDEBAR_SETTINGS, 'show_unread_section', byDefault);
};

export const getSidebarPreferences = createSelector(
  [areUnreadsAtTop, (state: StoreState) => getValue(state, Preferences.CATEGORY_SIDEBAR_SETTINGS, '')],
  (unreadsAtTop, stored): SidebarPreferences => ({
    grouping: 'by_type',
    unreads_at_top: String(unreadsAtTop),
    favorite_at_top: 'true',
    sorting: 'alpha',
    ...parseArrangement(stored),
  }),
);

/** A selector of styles made from the theme, with a memory of its own. */
export const makeGetStyleFromTheme = () =>
  createSelector(
    [getTheme, (_: StoreState, styleFunction: (theme: Theme) => unknown) => styleFunction],
    (theme, styleFunction) => styleFunction(theme),
  );
