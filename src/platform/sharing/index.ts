import * as Clipboard from 'expo-clipboard';
import * as FileSystem from 'expo-file-system/legacy';
import { startActivityAsync } from 'expo-intent-launcher';
import { shareAsync } from 'expo-sharing';
import { Share } from 'react-native';
import { PlatformError } from '../common';
import { toFileUrl } from '../files/paths';
import type { FileOptions, OpenDocumentOptions } from './types';

export type * from './types';

const MAY_READ = 1;

/** Without a MIME type the system takes the one that belongs to the file's extension. */
const toMimeType = (type: string | undefined) => (type?.includes('/') ? type : undefined);

export async function copyText(text: string | Promise<string>): Promise<void> {
  if (!(await Clipboard.setStringAsync(await text))) throw new PlatformError('denied', 'The text could not be copied.');
}

export async function share({ message, url }: { message?: string; url?: string }): Promise<'shared' | 'dismissed'> {
  // The system's dialog takes one text only.
  const { action } = await Share.share({ message: [message, url].filter(Boolean).join(' ') });
  return action === Share.dismissedAction ? 'dismissed' : 'shared';
}

export async function shareFile({ path, displayName, type }: FileOptions): Promise<void> {
  await shareAsync(toFileUrl(path), { dialogTitle: displayName, mimeType: toMimeType(type) });
}

export async function openDocument({ path, type, onClose }: OpenDocumentOptions): Promise<void> {
  const data = await FileSystem.getContentUriAsync(toFileUrl(path));
  const mimeType = toMimeType(type);
  const viewer = startActivityAsync('android.intent.action.VIEW', { data, type: mimeType, flags: MAY_READ });
  const refusal = viewer.then(
    () => onClose?.(),
    () => {
      throw new PlatformError('missing', 'No app can show this file.');
    },
  );
  // The promise ends only when the viewer closes, but without a viewer it fails at once.
  await Promise.race([refusal, new Promise((resolve) => setTimeout(resolve, 1000))]);
  refusal.catch(() => {});
}
