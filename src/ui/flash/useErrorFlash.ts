import { General } from '@/client/constants/general';
import { getErrorText } from '@/i18n/errors';
import { useIntl } from '@/i18n/IntlProvider';
import { PlatformError } from '@/platform/common';
import { flashMessage } from '@/shell/navigation/navigation';

/** Tells people why something has not worked. */
export function useErrorFlash(): (error: Parameters<typeof getErrorText>[1]) => void {
  const intl = useIntl();
  return (error) => {
    // What somebody has ended is no failure.
    if (error instanceof PlatformError && error.cancelled) return;
    flashMessage(General.FEEDBACK_TYPES.ERROR, '', getErrorText(intl, error), 'mobile.flash_message.oops');
  };
}
