import { useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import type { NotifyProps } from '@/client/records';
import { isRefused } from '@/common/errors';
import { getCurrentUser } from '@/entities/base';
import { updateMe } from '@/entities/users/actions';
import { getNotificationProps } from '@/entities/users/notification-props';
import { useSaveFailure } from '@/settings/notifications/useSaveFailure';

/** When the server notifies the user. A change shows at once, and is gone again when it could not be saved. */
export function useNotificationProps() {
  const dispatch = useDispatch<Dispatch>();
  const tellFailure = useSaveFailure();
  const stored = getNotificationProps(useSelector(getCurrentUser));
  const [unsaved, setUnsaved] = useState<readonly NotifyProps[]>([]);

  /** Answers whether it is settled: what the server has refused it would refuse again. */
  const save = async (changes: NotifyProps): Promise<boolean> => {
    if (!Object.keys(changes).length) return true;
    setUnsaved((others) => [...others, changes]);
    const { error } = await dispatch(updateMe({ notify_props: changes }));
    setUnsaved((others) => others.filter((other) => other !== changes));
    if (error) tellFailure(error);
    return !error || isRefused(error);
  };
  const onTheirWay: NotifyProps = Object.fromEntries(unsaved.flatMap((props) => Object.entries(props)));
  return { notifyProps: { ...stored, ...onTheirWay }, onTheirWay, isSaving: unsaved.length > 0, save };
}
