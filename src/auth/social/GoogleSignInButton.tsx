import { useEffect } from 'react';
import { Image } from 'react-native';
import { useSelector } from 'react-redux';
import { ProviderButton } from '@/auth/social/ProviderButton';
import { useProviderSignIn } from '@/auth/social/useProviderSignIn';
import { AppConfig } from '@/config';
import { getConfig } from '@/entities/general/selectors';
import { google } from '@/platform/socialSignIn';
import { GlobalStyles } from '@/ui/styles/global-styles';

const SCOPES = ['email', 'profile'].map((name) => `https://www.googleapis.com/auth/userinfo.${name}`);

/** Signing out of the provider is part of the app's own sign-out. */
export function GoogleSignInButton() {
  const config = useSelector(getConfig);
  const { isSigninInProgress, serverSignIn, showKitError } = useProviderSignIn('google');

  useEffect(() => {
    google.configure({ scopes: SCOPES, webClientId: AppConfig.GoogleWebClientId, offlineAccess: true });
  }, []);

  const signIn = async () => {
    try {
      await google.hasPlayServices();
      const { serverAuthCode } = await google.signIn();
      await serverSignIn('', serverAuthCode);
    } catch (thrown) {
      showKitError(thrown, true);
    }
  };

  if (config.EnableSignUpWithGoogle !== 'true') return null;
  return (
    <ProviderButton label="Google" isSigninInProgress={isSigninInProgress} onPress={signIn}>
      <Image source={require('../../../assets/images/social/google.png')} style={GlobalStyles.oauthButtonImage} />
    </ProviderButton>
  );
}
