import { type ReactNode, useMemo } from 'react';
import { Provider, useStore } from 'react-redux';
import { Preferences } from '@/client/constants/preferences';
import { getPreferenceKey } from '@/common/preference-key';
import { getCurrentUserId } from '@/entities/base';
import type { StoreState } from '@/store/state';

export type ThemeName = 'light' | 'dark';

/** The state as it would be had the user chosen the theme. */
function withTheme(state: StoreState, theme: ThemeName): StoreState {
  const { preferences } = state.entities;
  const category = Preferences.CATEGORY_NATIVE_THEME;
  const userId = getCurrentUserId(state);
  const choice = { user_id: userId, category, name: userId, value: theme };
  const myPreferences = { ...preferences.myPreferences, [getPreferenceKey(category, userId)]: choice };
  return { ...state, entities: { ...state.entities, preferences: { ...preferences, myPreferences } } };
}

/** Draws its children in a theme of its own and leaves the user's choice alone. */
export function ThemePreview({ theme, children }: { theme: ThemeName; children: ReactNode }) {
  const store = useStore<StoreState>();
  const themed = useMemo(() => {
    let last: { state: StoreState; result: StoreState } | undefined;
    const getState = () => {
      const state = store.getState();
      if (last?.state !== state) last = { state, result: withTheme(state, theme) };
      return last.result;
    };
    return { ...store, getState };
  }, [store, theme]);
  return <Provider store={themed}>{children}</Provider>;
}
