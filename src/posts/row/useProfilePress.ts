import { usePreventDoubleTap } from '@/common/timing';
import { useIntl } from '@/i18n/IntlProvider';
import { dismiss } from '@/platform/keyboard';
import { goToScreen } from '@/shell/navigation/navigation';

/** What a press on the picture or name of a person does. */
export function useProfilePress(userId: string): () => void {
  const intl = useIntl();
  return usePreventDoubleTap(() => {
    dismiss();
    requestAnimationFrame(() => {
      const title = intl.formatMessage({ id: 'mobile.routes.user_profile' });
      void goToScreen('UserProfile', title, { userId });
    });
  });
}
