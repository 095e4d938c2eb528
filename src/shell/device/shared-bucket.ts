import { DeviceTypes } from '@/client/constants/device';
import { plainStore } from '@/platform/storage';

/** A space shared with extensions that run in processes of their own. No system that we build for has one. */
export const BucketStorage = {
  setPreference(_key: string, _value: string): void {},
  getPreference: async (_key: string): Promise<unknown> => null,
  removePreference(_key: string): void {},
  writeToFile(_name: string, _content: string): void {},
  readFromFile: async (_name: string): Promise<unknown> => null,
  removeFile(_name: string): void {},
};

/** A tablet keeps the list of channels open until its owner decides otherwise. */
export async function setDefaultSidebar(): Promise<void> {
  if (!DeviceTypes.IS_TABLET) return;
  const key = DeviceTypes.PERMANENT_SIDEBAR_SETTINGS;
  if ((await plainStore.getItem(key)) === null) await plainStore.setItem(key, 'true');
}
