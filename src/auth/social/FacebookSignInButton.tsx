import { useSelector } from 'react-redux';
import { ProviderButton } from '@/auth/social/ProviderButton';
import { useProviderSignIn } from '@/auth/social/useProviderSignIn';
import { usePreventDoubleTap } from '@/common/timing';
import { getConfig } from '@/entities/general/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import { facebook } from '@/platform/socialSignIn';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';

export function FacebookSignInButton() {
  const config = useSelector(getConfig);
  const { facebookButtonColor } = useSelector(getTheme).colors;
  const intl = useIntl();
  const { isSigninInProgress, serverSignIn, showKitError } = useProviderSignIn('facebook');

  /** Accounts are made from the address, so nothing goes on without it. */
  const askForEmail = () =>
    alert(intl.formatMessage({ id: 'login.email' }), intl.formatMessage({ id: 'facebook.email_permission.denied' }), [
      {
        text: intl.formatMessage({ id: 'facebook.email_permission.decline' }),
        style: 'cancel',
      },
      {
        text: intl.formatMessage({ id: 'facebook.email_permission.add' }),
        onPress: () => void signIn(),
      },
    ]);

  const signIn = async () => {
    try {
      const { isCancelled, declinedPermissions } = await facebook.logIn(['public_profile', 'email']);
      if (isCancelled) return;
      if (declinedPermissions.length) askForEmail();
      else await serverSignIn((await facebook.accessToken()) ?? '', '');
    } catch (thrown) {
      showKitError(thrown);
    }
  };
  const press = usePreventDoubleTap(signIn);

  if (config.EnableSignUpWithFacebook !== 'true') return null;
  return (
    <ProviderButton label="Facebook" isSigninInProgress={isSigninInProgress} onPress={press}>
      <AmbrellIcon name="facebook-filled" size={24} color={facebookButtonColor} />
    </ProviderButton>
  );
}
