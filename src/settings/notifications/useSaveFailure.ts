import type { ActionError } from '@/common/errors';
import { getErrorText } from '@/i18n/errors';
import { useIntl } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';

/** Tells why notification settings are as they were before. */
export function useSaveFailure(): (error: ActionError) => void {
  const intl = useIntl();
  return (error) => {
    const isRefused = error.status_code !== undefined;
    alert(
      intl.formatMessage({
        id: isRefused ? 'mobile.flash_message.oops' : 'mobile.notification_settings.save_failed_title',
      }),
      isRefused
        ? getErrorText(intl, error)
        : intl.formatMessage({ id: 'mobile.notification_settings.save_failed_description' }),
    );
  };
}
