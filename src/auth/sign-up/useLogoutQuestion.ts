import { useDispatch } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { useIntl } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import { afterInteractions, useScreen } from '@/platform/navigation';
import { logout } from '@/shell/session/session';

/** Answers the sign-out button in the top bar of a joining step, whose opener has put it there. */
export function useLogoutQuestion(): void {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  useScreen({
    navigationButtonPressed: ({ buttonId }) => {
      if (buttonId !== 'logout') return;
      alert(
        intl.formatMessage({ id: 'mobile.logout.are_you_sure' }),
        intl.formatMessage({ id: 'mobile.logout.are_you_sure_description' }),
        [
          { text: intl.formatMessage({ id: 'mobile.channel_info.alertNo' }), style: 'cancel' },
          {
            text: intl.formatMessage({ id: 'mobile.channel_list.alertYes' }),
            onPress: () => void afterInteractions(() => void dispatch(logout())),
          },
        ],
      );
    },
  });
}
