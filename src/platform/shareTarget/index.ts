import { registerRootComponent, reloadAppAsync } from 'expo';
import { addEventListener } from 'expo-linking';
import { clearSharedPayloads, getResolvedSharedPayloadsAsync, getSharedPayloads } from 'expo-sharing';
import type { ComponentType } from 'react';
import { BackHandler } from 'react-native';
import { toPath } from '../files/paths';
import { makeClose } from './close';
import type { SharedItem } from './types';

export type * from './types';

const hasShare = (): boolean => getSharedPayloads().length > 0;

/** The system opens the app for a share as for anything else, so what it was given decides what is drawn. */
export const isSharing: boolean = hasShare();

export function registerShareRoot(root: ComponentType): void {
  if (isSharing) registerRootComponent(root);
  // Something is shared while the app runs: its next start draws the other root.
  addEventListener('url', () => {
    if (hasShare()) void reloadAppAsync();
  });
}

export async function data(): Promise<SharedItem[]> {
  const given = getSharedPayloads();
  // Only files have to be brought here first; of an address the system would load the page.
  // Text files are called "text" too, so the address tells.
  const isText = given.every(({ value }) => !/^(content|file):/i.test(value));
  if (isText) return given.map(({ value }) => ({ type: 'text/plain', value }));
  const files = await getResolvedSharedPayloadsAsync();
  return files.map(({ contentUri, contentMimeType, mimeType }) => {
    const type = contentMimeType ?? mimeType ?? '';
    // "text/plain" stands for a piece of text, never for a file.
    return { type: type === 'text/plain' ? '' : type, value: toPath(decodeURIComponent(contentUri ?? '')) };
  });
}

/** The app itself is there when somebody opens it next. */
export const close = makeClose(() => {
  clearSharedPayloads();
  BackHandler.exitApp();
  void reloadAppAsync();
});
