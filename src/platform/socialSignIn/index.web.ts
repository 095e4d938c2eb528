import { alert } from '../alert';
import { exposeTesting, PlatformError } from '../common';
import { missing } from './missing';
import type { NextAnswer, SocialSignInModule, SocialSignInTesting } from './types';

export type * from './types';

// The providers' kits exist on phones only. The local server takes another credential, and its page names the accounts
// that can be chosen.
let answer: NextAnswer | null = null;
let facebookToken: string | null = null;

async function credentialFrom(provider: string): Promise<string> {
  const prepared = answer;
  answer = null;
  if (prepared) {
    if ('error' in prepared) throw new PlatformError(prepared.error);
    return prepared.credential;
  }
  const accounts = globalThis.BREVLO_CONFIG?.LocalAccounts;
  if (!Array.isArray(accounts)) return missing();
  return new Promise((resolve, reject) => {
    const buttons = accounts.map((name) => ({ text: String(name), onPress: () => resolve(`local-${name}`) }));
    alert(provider, undefined, buttons, {
      cancelable: true,
      onDismiss: () => reject(new PlatformError('cancelled')),
    });
  });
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

export const testing: SocialSignInTesting = exposeTesting('socialSignIn', {
  next(prepared: NextAnswer) {
    answer = prepared;
  },
});
