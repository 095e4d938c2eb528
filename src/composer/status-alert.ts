import { toTitleCase } from '@/common/title-case';
import type { IntlShape } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';

type ChosenStatus = 'online' | 'away' | 'dnd' | 'offline';

/** A new status ends the automatic replies, so the user is asked first. */
export function confirmOutOfOfficeDisabled<S extends ChosenStatus>(
  intl: Pick<IntlShape, 'formatMessage'>,
  status: S,
  onConfirm: (status: S) => void,
): void {
  const defaultMessage = status === 'dnd' ? 'Do Not Disturb' : toTitleCase(status);
  const label = intl.formatMessage({ id: `mobile.set_status.${status}`, defaultMessage });
  alert(
    intl.formatMessage({ id: 'mobile.reset_status.title_ooo' }),
    intl.formatMessage({ id: `modal.manual_status.auto_responder.message_${status}` as const }, { status: label }),
    [
      { text: intl.formatMessage({ id: 'mobile.reset_status.alert_cancel' }), style: 'cancel' },
      { text: intl.formatMessage({ id: 'mobile.reset_status.alert_ok' }), onPress: () => onConfirm(status) },
    ],
  );
}
