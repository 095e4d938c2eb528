import { useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { Preferences } from '@/client/constants/preferences';
import { getCurrentUserId } from '@/entities/base';
import { savePreferences } from '@/entities/preferences/actions';
import { buildPreference } from '@/entities/preferences/helpers';
import { get } from '@/entities/preferences/selectors';
import type { StoreState } from '@/store/state';
import { useErrorFlash } from '@/ui/flash/useErrorFlash';

const { CATEGORY_DISPLAY_SETTINGS, USE_MILITARY_TIME } = Preferences;

/** Whether the user wants a clock of 24 hours. All times change at once. */
export function useClockDisplay() {
  const dispatch = useDispatch<Dispatch>();
  const showError = useErrorFlash();
  const userId = useSelector(getCurrentUserId);
  const militaryTime = useSelector((state: StoreState) =>
    get(state, CATEGORY_DISPLAY_SETTINGS, USE_MILITARY_TIME, 'false'),
  );
  const [requests, setRequests] = useState(0);

  const saveClockDisplayPreference = async (value: string): Promise<void> => {
    if (value === militaryTime) return;
    setRequests((count) => count + 1);
    const preference = buildPreference(CATEGORY_DISPLAY_SETTINGS, userId, USE_MILITARY_TIME, value);
    const { error } = await dispatch(savePreferences(userId, [preference]));
    setRequests((count) => count - 1);
    if (error) showError(error);
  };
  return { militaryTime, isSaving: requests > 0, saveClockDisplayPreference };
}
