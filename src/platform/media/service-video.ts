import { PlatformError } from '../common';

/** The service's player is native code that no published module has; callers then offer to open the link. */
export async function playServiceVideo(_options: object): Promise<void> {
  throw new PlatformError('missing', 'There is no player for this service.');
}
