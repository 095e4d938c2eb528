import { missing } from './missing';
import type { SocialSignInModule } from './types';

export type * from './types';

export const google: SocialSignInModule['google'] = {
  configure() {},
  hasPlayServices: async () => false,
  signIn: missing,
  async revoke() {},
  async signOut() {},
};

export const facebook: SocialSignInModule['facebook'] = { logIn: missing, accessToken: async () => null };
