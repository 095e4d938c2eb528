import { reloadAppAsync } from 'expo';
import type { Package } from './types';

export type * from './types';

// Updates come through the store: this build has no update service whose signed packages it could take.

export function notifyReady(): void {}

export async function sync(_options: object): Promise<'installed' | 'upToDate' | 'failed'> {
  return 'upToDate';
}

export async function getPackage(_which: 'pending' | 'running' | 'latest'): Promise<Package | null> {
  return null;
}

export function restart(onlyIfPending: boolean): void {
  if (!onlyIfPending) reloadAppAsync().catch(() => {});
}
