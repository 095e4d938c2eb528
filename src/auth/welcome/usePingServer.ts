import { useEffect, useRef, useState } from 'react';
import { useDispatch } from 'react-redux';
import { getErrorText } from '@/auth/error-text';
import { connectToServer } from '@/auth/welcome/connect';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { useIntl } from '@/i18n/IntlProvider';
import { flashMessage } from '@/shell/navigation';

/** Connects to servers one at a time and tells the person when one cannot be reached. */
export function usePingServer() {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const latest = useRef<object | null>(null);
  const [connecting, setConnecting] = useState(false);

  /** Answers whether the app may go on with this server. */
  const pingServer = async (url: string): Promise<boolean> => {
    const ping = {};
    latest.current = ping;
    const isWanted = () => latest.current === ping;
    setConnecting(true);

    const error = await dispatch(connectToServer(url, isWanted));
    if (!isWanted()) return false;
    setConnecting(false);
    if (error) flashMessage(General.FEEDBACK_TYPES.ERROR, '', getErrorText(intl, error), 'mobile.flash_message.heyy');
    return !error;
  };

  useEffect(
    () => () => {
      latest.current = null;
    },
    [],
  );

  return { connecting, pingServer };
}
