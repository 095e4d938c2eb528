import type { FileInfo } from '@/client/records';
import type { IntlShape } from '@/i18n/IntlProvider';
import { readText, remove } from '@/platform/files';
import { openDocument } from '@/platform/sharing';
import { askToOpen, showOpeningFailedAlert } from '@/posts/files/alerts';
import { goToScreen } from '@/shell/navigation/navigation';

const TEXT_TYPES = new Set(['application/json', 'application/x-x509-ca-cert', 'text/plain']);
/** The app's own screen draws all lines at once, so longer texts go to another app. */
const MAX_TEXT_SIZE = 512 * 1024;
/** Other apps do not always tell when they close. */
const VIEWER_TIME = 4000;

/** The files that other apps have just been given. */
const shown = new Set<string>();

/** Whether a file opens on a screen of the app. */
export const isText = ({ mime_type, size }: FileInfo): boolean =>
  TEXT_TYPES.has(mime_type.split(';', 1)[0] ?? '') && size <= MAX_TEXT_SIZE;

/** Another app shows a file that is on the device already. Tells the person when none can. */
export async function openInViewer(intl: IntlShape, { name, extension }: FileInfo, path: string): Promise<void> {
  if (shown.has(path)) return;
  shown.add(path);
  const forgetViewer = () => shown.delete(path);
  setTimeout(forgetViewer, VIEWER_TIME);
  try {
    await openDocument({
      path,
      displayName: name,
      type: extension,
      onClose: forgetViewer,
      onHeldBack: (open) => {
        forgetViewer();
        askToOpen(intl, name, open);
      },
    });
  } catch {
    forgetViewer();
    await tellOfFailure(intl, extension, path);
  }
}

/** Most letters beyond the plain ones were no UTF-8. A text in UTF-8 can have a few such, as where it was cut off. */
const hasOlderEncoding = (text: string): boolean =>
  (text.match(/\ufffd/g)?.length ?? 0) > (text.match(/[\u0080-\ufffc]/g)?.length ?? 0);

/** The text of a file that is on the device already, on a screen of its own. */
export async function previewTextFile(intl: IntlShape, file: FileInfo, path: string): Promise<void> {
  const { name, extension } = file;
  try {
    const content = await readText(path);
    // Browsers and other apps find out which.
    if (hasOlderEncoding(content)) await openInViewer(intl, file, path);
    else await goToScreen('TextPreview', name, { content });
  } catch {
    await tellOfFailure(intl, extension, path);
  }
}

async function tellOfFailure(intl: IntlShape, extension: string, path: string): Promise<void> {
  showOpeningFailedAlert(intl, { fileType: extension.toUpperCase() });
  // The next try fetches the file anew.
  await remove(path).catch(() => {});
}
