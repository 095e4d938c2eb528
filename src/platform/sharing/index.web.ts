import { exposeTesting, PlatformError } from '../common';
import { saveToDownloads, stat } from '../files/index.web';
import { readBlob } from '../files/store.web';
import { isAtDesk } from '../touch/at-desk';
import type { FileOptions, OpenDocumentOptions, Shared, SharingTesting } from './types';

export type * from './types';

let lastShared: Shared | null = null;

async function write(text: string): Promise<void> {
  try {
    await navigator.clipboard.writeText(text);
  } catch {
    // Pages without https have no clipboard of their own; a selection can still be copied.
    const area = document.createElement('textarea');
    area.value = text;
    area.style.cssText = 'position:fixed;opacity:0';
    document.body.append(area);
    area.select();
    const copied = document.execCommand?.('copy') ?? false;
    area.remove();
    if (!copied) throw new PlatformError('denied', 'The text could not be copied.');
  }
}

/** After a wait Safari lets no page copy. It takes the promise of a text right after the press. */
async function copyLater(coming: Promise<string>): Promise<void> {
  const text = coming.then((words) => {
    lastShared = { kind: 'copy', text: words };
    return words;
  });
  try {
    const toBlob = async () => new Blob([await text], { type: 'text/plain' });
    await navigator.clipboard.write([new ClipboardItem({ 'text/plain': toBlob() })]);
  } catch {
    await write(await text);
  }
}

export async function copyText(text: string | Promise<string>): Promise<void> {
  if (typeof text !== 'string') return copyLater(text);
  lastShared = { kind: 'copy', text };
  await write(text);
}

export async function share(options: { message?: string; url?: string }): Promise<'shared' | 'dismissed'> {
  lastShared = { kind: 'share', ...options };
  if (!navigator.share) {
    await write([options.message, options.url].filter(Boolean).join(' '));
    return 'shared';
  }
  try {
    await navigator.share({ text: options.message, url: options.url });
    return 'shared';
  } catch {
    return 'dismissed';
  }
}

const TYPES: Record<string, string | undefined> = {
  pdf: 'application/pdf',
  txt: 'text/plain',
  png: 'image/png',
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  gif: 'image/gif',
  webp: 'image/webp',
};
// A page or a drawing with scripts would run with the app's own rights, so only these open in a tab.
const SHOWN = new Set<string | undefined>(Object.values(TYPES));

function typeOf(name: string): string {
  return TYPES[name.slice(name.lastIndexOf('.') + 1).toLowerCase()] ?? 'application/octet-stream';
}

/** A type as it is, or the one that belongs to an extension or to the name. */
const mimeTypeOf = ({ type, displayName }: FileOptions): string =>
  type?.includes('/') ? type : typeOf(type || displayName);

export async function shareFile(options: FileOptions): Promise<void> {
  const { path, displayName } = options;
  const type = mimeTypeOf(options);
  const file = new File([await readBlob(path)], displayName, { type });
  lastShared = { kind: 'file', path, displayName, type };
  const save = () => saveToDownloads({ from: path, name: displayName });
  // At a desk the sheet of other apps offers no folder to save to.
  if (isAtDesk() || !navigator.canShare?.({ files: [file] })) {
    await save();
    return;
  }
  try {
    await navigator.share({ files: [file] });
  } catch (error) {
    // Browsers share only right after a press, and the file may have taken longer.
    if (!(error instanceof DOMException && error.name === 'NotAllowedError')) throw error;
    await save();
  }
}

export async function openDocument({ onClose, onHeldBack, ...options }: OpenDocumentOptions): Promise<void> {
  const { path, displayName } = options;
  if (!(await stat(path))) throw new PlatformError('missing', 'The file does not exist.');
  const mimeType = mimeTypeOf(options);
  lastShared = { kind: 'document', path, displayName, type: mimeType };
  const tellOfReturn = () => onClose && window.addEventListener('focus', () => onClose(), { once: true });
  if (!SHOWN.has(mimeType)) {
    await saveToDownloads({ from: path, name: displayName });
    tellOfReturn();
    return;
  }
  // Firefox names the tab, and what is saved from there, after the file.
  const url = URL.createObjectURL(new File([await readBlob(path)], displayName, { type: mimeType }));
  const show = () => {
    const isShown = window.open(url, '_blank') !== null;
    if (isShown) tellOfReturn();
    return isShown;
  };
  if (show()) return;
  onHeldBack(() => {
    if (!show()) void saveToDownloads({ from: url, name: displayName });
  });
}

export const testing: SharingTesting = exposeTesting('sharing', {
  last: () => lastShared,
});
