import { PlatformError } from '../common';
import type { SocialSignInModule } from './types';

export type * from './types';

// The providers' kits need ids of the app's own projects with them; a build without those cannot sign in this way.
async function missing(): Promise<never> {
  throw new PlatformError('missing', 'This build has no sign-in with this provider.');
}

export const google: SocialSignInModule['google'] = {
  configure() {},
  hasPlayServices: async () => false,
  signIn: missing,
  async revoke() {},
  async signOut() {},
};

export const facebook: SocialSignInModule['facebook'] = { logIn: missing, accessToken: async () => null };

export const apple: SocialSignInModule['apple'] = { signIn: missing, credentialState: async () => 'unknown' };
