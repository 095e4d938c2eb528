import { useEffect, useRef } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import type { InteractiveDialog } from '@/client/records';
import { perSession } from '@/common/per-session';
import { useSteady } from '@/common/useSteady';
import { submitInteractiveDialog } from '@/entities/integrations/actions';
import { useIntl } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import { alertErrorWithFallback } from '@/shell/alerts';
import { showModal } from '@/shell/navigation/navigation';
import type { StoreState } from '@/store/state';

/** Several screens wait for dialogs at the same time, and only the first of them opens one. */
const opened = perSession(() => ({ triggerId: '' }));

/**
 * Opens the dialog that an integration sends in answer to what the user did. The answer names it, and it comes by a way
 * of its own, so either may be first. It draws nothing.
 */
export function InteractiveDialogController() {
  const triggerId = useSelector((state: StoreState) => state.entities.integrations.dialogTriggerId);
  const dialog = useSelector((state: StoreState) => state.entities.integrations.dialog);
  const ask = useSteady(useQuestion());
  // What was there before this screen has been opened or closed already.
  const seen = useRef({ triggerId, dialogId: dialog?.trigger_id });

  useEffect(() => {
    const { current: before } = seen;
    seen.current = { triggerId, dialogId: dialog?.trigger_id };
    const isNew = before.triggerId !== triggerId || before.dialogId !== dialog?.trigger_id;
    if (!isNew || !triggerId || dialog?.trigger_id !== triggerId || triggerId === opened.current.triggerId) return;
    opened.current.triggerId = triggerId;
    if (dialog.dialog?.elements?.length) void showModal('InteractiveDialog', dialog.dialog.title);
    else if (dialog.dialog) ask(dialog);
  }, [triggerId, dialog, ask]);
  return null;
}

/** A dialog without fields only wants a yes or no. */
function useQuestion() {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();

  return ({ url, dialog }: InteractiveDialog) => {
    const answer = async (cancelled?: true) => {
      const { data, error } = await dispatch(
        submitInteractiveDialog({ ...dialog, url, ...(cancelled && { cancelled }) }),
      );
      if (cancelled) return;
      if (error) alertErrorWithFallback(intl, error, { id: 'mobile.request.invalid_response' });
      else if (data.error) alert('', data.error);
    };
    alert(dialog.title, '', [
      {
        text: intl.formatMessage({ id: 'mobile.alert_dialog.alertCancel' }),
        style: 'cancel',
        onPress: () => dialog.notify_on_cancel && void answer(true),
      },
      { text: dialog.submit_label || intl.formatMessage({ id: 'mobile.survey.submit' }), onPress: () => void answer() },
    ]);
  };
}
