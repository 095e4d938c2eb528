import { createSelector } from 'reselect';
import { getConfig } from '@/entities/general/selectors';
import { type Theme, themes } from '@/entities/preferences/theme';
import type { StoreState } from '@/store/state';

export type AllowedTheme = Theme & { key: string };

/** The built-in themes that the server lets people choose from; all of them when it names none. */
export const getAllowedThemes = createSelector(
  [(state: StoreState) => getConfig(state).AllowedThemes ?? ''],
  (names): AllowedTheme[] => {
    const allowed = names.split(',').filter(Boolean);
    return Object.entries(themes)
      .filter(([key]) => !allowed.length || allowed.includes(key))
      .map(([key, theme]) => ({ ...theme, key }));
  },
);
