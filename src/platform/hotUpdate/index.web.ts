import { exposeTesting } from '../common';
import type { HotUpdateTesting, Package, PackageSet } from './types';

export type * from './types';

// A page is always the newest one: the server hands it out. Packages exist only where a test sets them.
let packages: PackageSet = {};

export function notifyReady(): void {}

export async function sync(_options: object): Promise<'installed' | 'upToDate' | 'failed'> {
  return 'upToDate';
}

export async function getPackage(which: 'pending' | 'running' | 'latest'): Promise<Package | null> {
  return packages[which] ?? null;
}

export function restart(onlyIfPending: boolean): void {
  if (onlyIfPending && !packages.pending && !packages.latest?.isPending) return;
  location.reload();
}

export const testing: HotUpdateTesting = exposeTesting('hotUpdate', {
  setPackages(next: PackageSet) {
    packages = next;
  },
});
