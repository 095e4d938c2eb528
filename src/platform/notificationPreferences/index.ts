import { playSound } from '../media';
import type { DeviceNotificationPreferences } from './types';

export type * from './types';

// Since version 8 the system's own settings hold these choices. For older phones they need native code that no
// published module has: they keep the defaults.

export async function getPreferences(): Promise<DeviceNotificationPreferences> {
  return { defaultUri: '', selectedUri: null, sounds: [], shouldBlink: false, shouldVibrate: true };
}

export function setNotificationSound(_uri: string | null): void {}

export function setShouldVibrate(_on: boolean): void {}

export function setShouldBlink(_on: boolean): void {}

export function previewSound(uri: string): void {
  playSound(uri);
}
