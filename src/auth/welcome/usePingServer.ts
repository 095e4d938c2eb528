import { useEffect, useRef } from 'react';
import { useDispatch } from 'react-redux';
import { getErrorText } from '@/auth/error-text';
import { connectToServer } from '@/auth/welcome/connect';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { useIntl } from '@/i18n/IntlProvider';
import { flashMessage } from '@/shell/navigation';

/** Connects to a server and tells the person when it cannot be reached, unless they have left meanwhile. */
export function usePingServer() {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const latest = useRef<string | null>(null);

  /** Answers whether the app may go on with this server. */
  const pingServer = async (url: string): Promise<boolean> => {
    latest.current = url;
    const isWanted = () => latest.current === url;

    const error = await dispatch(connectToServer(url, isWanted));
    if (!isWanted()) return false;
    if (error) flashMessage(General.FEEDBACK_TYPES.ERROR, '', getErrorText(intl, error), 'mobile.flash_message.heyy');
    return !error;
  };

  useEffect(
    () => () => {
      latest.current = null;
    },
    [],
  );

  return pingServer;
}
