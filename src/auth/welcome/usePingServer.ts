import { useDispatch } from 'react-redux';
import { connectToServer } from '@/auth/welcome/connect';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { useIsMounted } from '@/common/useIsMounted';
import { getErrorText } from '@/i18n/errors';
import { useIntl } from '@/i18n/IntlProvider';
import { flashMessage } from '@/shell/navigation/navigation';

/** Connects to a server and tells the person when it cannot be reached, unless they have left meanwhile. */
export function usePingServer() {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const isOpen = useIsMounted();

  /** Answers whether the app may go on with this server. */
  return async (url: string): Promise<boolean> => {
    const error = await dispatch(connectToServer(url, isOpen));
    if (!isOpen()) return false;
    if (error) flashMessage(General.FEEDBACK_TYPES.ERROR, '', getErrorText(intl, error), 'mobile.flash_message.heyy');
    return !error;
  };
}
