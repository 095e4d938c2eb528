import { PlatformError } from '../common';

/** The providers' kits need ids of the app's own projects with them; a build without those cannot sign in this way. */
export async function missing(): Promise<never> {
  throw new PlatformError('missing', 'This build has no sign-in with this provider.');
}
