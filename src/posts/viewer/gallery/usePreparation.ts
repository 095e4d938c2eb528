import { useEffect, useRef, useState } from 'react';
import { useIntl } from '@/i18n/IntlProvider';
import { onBackPress } from '@/platform/backButton';
import { shareFile } from '@/platform/sharing';
import { showPreparingFailedAlert } from '@/posts/files/alerts';
import type { GalleryFile } from '@/posts/files/gallery-files';
import { cancel, download, getPart, isCancelled } from '@/shell/files/transfers';
import { useTransfer } from '@/shell/files/useTransfer';

/**
 * Brings a file to the device, one at a time, and offers it to other apps. The phone's back button ends that and not
 * the viewer. `part` goes from 0 to 1, and is null while nothing is prepared.
 */
export function usePreparation() {
  const intl = useIntl();
  const [file, setFile] = useState<GalleryFile | null>(null);
  const running = useRef<string | null>(null);
  const transfer = useTransfer(file?.id ?? '');

  useEffect(() => {
    if (!file) return;
    const back = onBackPress(() => {
      cancel(file.id);
      return true;
    });
    return () => back.remove();
  }, [file]);

  useEffect(
    () => () => {
      if (running.current) cancel(running.current);
    },
    [],
  );

  /** Answers the path of the copy, or nothing when there is none. */
  async function start(wanted: GalleryFile, share = true): Promise<string | undefined> {
    if (running.current) return undefined;
    running.current = wanted.id;
    setFile(wanted);
    let path: string | undefined;
    try {
      path = wanted.localPath || (await download(wanted));
    } catch (error) {
      if (!isCancelled(error)) showPreparingFailedAlert(intl);
    } finally {
      running.current = null;
      setFile(null);
    }
    // Whoever closes the other apps' sheet has changed their mind.
    if (path && share) {
      await shareFile({ path, displayName: wanted.name, type: wanted.extension }).catch(() => {});
    }
    return path;
  }

  return { part: file && (transfer?.status === 'running' ? getPart(transfer, file.size) : 0), start };
}
