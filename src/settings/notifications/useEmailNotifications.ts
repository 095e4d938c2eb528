import { useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch, ThunkResult } from '@/client/actions/types';
import { Preferences } from '@/client/constants/preferences';
import { getStore } from '@/common/store-holder';
import { useLatestTask } from '@/common/useLatestTask';
import { getCurrentUser, getCurrentUserId } from '@/entities/base';
import { getConfig } from '@/entities/general/selectors';
import { savePreferences } from '@/entities/preferences/actions';
import { buildPreference } from '@/entities/preferences/helpers';
import { get } from '@/entities/preferences/selectors';
import { updateMe } from '@/entities/users/actions';
import { getNotificationProps } from '@/entities/users/notification-props';
import { computeEmailInterval } from '@/settings/notifications/email-interval';
import { useSaveFailure } from '@/settings/notifications/useSaveFailure';
import type { StoreState } from '@/store/state';

const { CATEGORY_NOTIFICATIONS, EMAIL_INTERVAL, INTERVAL_NEVER, INTERVAL_NOT_SET } = Preferences;
const NEVER = String(INTERVAL_NEVER);

const getStoredInterval = (state: StoreState): string =>
  get(state, CATEGORY_NOTIFICATIONS, EMAIL_INTERVAL, String(INTERVAL_NOT_SET));

/** How often the user gets mails. The server keeps whether in one place and how often in another. */
export function useEmailNotifications() {
  const dispatch = useDispatch<Dispatch>();
  const tellFailure = useSaveFailure();
  const userId = useSelector(getCurrentUserId);
  const { email } = getNotificationProps(useSelector(getCurrentUser));
  const { EnableEmailBatching, SendEmailNotifications, SiteName = '' } = useSelector(getConfig);
  const storedInterval = useSelector(getStoredInterval);
  const [isSaving, run] = useLatestTask();
  const [wanted, setWanted] = useState<string | null>(null);

  const hasBatching = EnableEmailBatching === 'true';
  const isAllowed = SendEmailNotifications === 'true';
  const interval = computeEmailInterval(isAllowed && email === 'true', hasBatching, storedInterval);
  if (!isSaving && wanted !== null) setWanted(null);

  const saveEmailNotifyProps = async (newInterval: string): Promise<void> => {
    if (newInterval === storedInterval && newInterval === (wanted ?? interval)) return;
    setWanted(newInterval);
    const isOff = newInterval === NEVER;
    const saveInterval = () =>
      dispatch(savePreferences(userId, [buildPreference(CATEGORY_NOTIFICATIONS, userId, EMAIL_INTERVAL, newInterval)]));
    const saveSwitch = async (): Promise<ThunkResult> => {
      // An earlier choice may have been on its way until now.
      const { email: stored } = getNotificationProps(getCurrentUser(getStore().getState()));
      const next = String(!isOff);
      return stored === next ? { data: true } : dispatch(updateMe({ notify_props: { email: next } }));
    };
    await run(async () => {
      // When only the first of them can be saved, nothing has changed for the user.
      for (const save of isOff ? [saveSwitch] : [saveInterval, saveSwitch]) {
        const { error } = await save();
        if (error) return tellFailure(error);
      }
      // Nobody notices when this is refused: no mails come, however often.
      if (isOff) await saveInterval();
    });
  };
  return { interval: wanted ?? interval, isAllowed, hasBatching, siteName: SiteName, isSaving, saveEmailNotifyProps };
}
