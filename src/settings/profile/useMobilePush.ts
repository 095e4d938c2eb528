import { useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { useLatestTask } from '@/common/useLatestTask';
import { updateMe } from '@/entities/users/actions';
import { getCurrentUser } from '@/entities/users/selectors';
import { useErrorFlash } from '@/ui/flash/useErrorFlash';

/** Whether the phone tells of what happens. It shows the choice at once, and the server's state when it refuses. */
export function useMobilePush() {
  const dispatch = useDispatch<Dispatch>();
  const showError = useErrorFlash();
  const stored = useSelector(getCurrentUser)?.notify_props?.push;
  const [isSaving, run] = useLatestTask();
  const [wanted, setWanted] = useState<string | null>(null);
  // Who is told of mentions only has not switched it off.
  const isOn = (wanted ?? stored) !== 'none';

  const saveNotificationProps = async (push: string) => {
    const { error } = await dispatch(updateMe({ notify_props: { push } }));
    if (error) showError(error);
  };
  const setMobilePush = async () => {
    const push = isOn ? 'none' : 'all';
    setWanted(push);
    await run(() => saveNotificationProps(push));
  };
  // Whatever holds by now is in the store.
  if (!isSaving && wanted !== null) setWanted(null);
  return { isOn, isSaving, setMobilePush };
}
