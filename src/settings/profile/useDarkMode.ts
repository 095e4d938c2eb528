import { useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { Preferences } from '@/client/constants/preferences';
import { getCurrentUserId } from '@/entities/base';
import * as preferenceActions from '@/entities/preferences/actions';
import { buildPreference } from '@/entities/preferences/helpers';
import { getTheme } from '@/entities/preferences/selectors';
import { isDarkTheme, themes } from '@/entities/preferences/theme';
import { useErrorFlash } from '@/ui/flash/useErrorFlash';

/** The theme of the account. This device keeps it too, for the time when nobody is signed in. */
export function useDarkMode() {
  const dispatch = useDispatch<Dispatch>();
  const showError = useErrorFlash();
  const userId = useSelector(getCurrentUserId);
  const isDark = isDarkTheme(useSelector(getTheme));
  const [requests, setRequests] = useState(0);

  const switchTheme = async () => {
    const before = isDark ? themes.dark.type : themes.default.type;
    const next = isDark ? themes.default.type : themes.dark.type;
    const preference = buildPreference(Preferences.CATEGORY_NATIVE_THEME, userId, userId, next);
    setRequests((count) => count + 1);
    const saving = dispatch(preferenceActions.savePreferences(userId, [preference]));
    void dispatch(preferenceActions.switchTheme(next));
    const { error } = await saving;
    setRequests((count) => count - 1);
    if (!error) return;
    void dispatch(preferenceActions.switchTheme(before));
    showError(error);
  };
  return { isDark, isSaving: requests > 0, switchTheme };
}
