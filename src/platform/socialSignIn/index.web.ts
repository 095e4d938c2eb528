import { exposeTesting, PlatformError } from '../common';
import { askForEmail } from './dialog.web';
import type { NextAnswer, SocialSignInModule, SocialSignInTesting } from './types';

export type * from './types';

// The providers' kits exist on phones only. A page asks for the account itself and gives the credential that the local
// server takes; a real server refuses it.
let answer: NextAnswer | null = null;
let asking = false;
let facebookToken: string | null = null;

async function credentialFrom(provider: string): Promise<string> {
  const prepared = answer;
  answer = null;
  if (prepared) {
    if ('error' in prepared) throw new PlatformError(prepared.error);
    return prepared.credential;
  }
  if (asking) throw new PlatformError('cancelled');
  asking = true;
  const email = await askForEmail(provider);
  asking = false;
  if (!email) throw new PlatformError('cancelled');
  return `local-${email.split('@')[0]}`;
}

export const google: SocialSignInModule['google'] = {
  configure() {},
  hasPlayServices: async () => true,
  signIn: async () => ({ serverAuthCode: await credentialFrom('Google') }),
  async revoke() {},
  async signOut() {},
};

export const facebook: SocialSignInModule['facebook'] = {
  async logIn() {
    try {
      facebookToken = await credentialFrom('Facebook');
      return { isCancelled: false, declinedPermissions: [] };
    } catch (error) {
      if (error instanceof PlatformError && error.cancelled) return { isCancelled: true, declinedPermissions: [] };
      throw error;
    }
  },
  accessToken: async () => facebookToken,
};

export const apple: SocialSignInModule['apple'] = {
  async signIn() {
    const credential = await credentialFrom('Apple');
    return { user: credential, identityToken: credential };
  },
  credentialState: async () => 'authorized',
};

export const testing: SocialSignInTesting = exposeTesting('socialSignIn', {
  next(prepared: NextAnswer) {
    answer = prepared;
  },
});
