import { useDispatch } from 'react-redux';
import { openApp } from '@/auth/sign-in/completion';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { toError } from '@/common/errors';
import { useOneTask } from '@/common/useOneTask';
import { loginByOAuth } from '@/entities/users/actions';
import { getErrorText } from '@/i18n/errors';
import { useIntl } from '@/i18n/IntlProvider';
import { PlatformError } from '@/platform/common';
import { flashMessage } from '@/shell/navigation/navigation';

const showError = (text: string): void =>
  flashMessage(General.FEEDBACK_TYPES.ERROR, '', text, 'mobile.flash_message.oops');

/** Takes what a provider knows of a person to the server, one attempt at a time. */
export function useProviderSignIn(service: string) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const [isSigninInProgress, run] = useOneTask();

  const serverSignIn = (accessToken: string, authCode: string) =>
    run(async () => {
      const { error } = await dispatch(loginByOAuth(service, accessToken, authCode));
      if (error) showError(getErrorText(intl, error));
      else await dispatch(openApp());
    });

  /** What the provider's own dialog could not do. Closing it is no failure. */
  const showKitError = (thrown: unknown, withCode = false) => {
    const error = toError(thrown);
    const code = error instanceof PlatformError ? error.code : '';
    if (code !== 'cancelled') showError(withCode && code ? `${code}: ${error.message}` : error.message);
  };

  return { isSigninInProgress, serverSignIn, showKitError };
}
