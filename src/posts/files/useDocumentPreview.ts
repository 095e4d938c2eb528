import { useEffect, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import type { FileInfo } from '@/client/records';
import { getCopyPath } from '@/entities/files/addresses';
import { canDownloadFilesOnMobile } from '@/entities/general/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { exists } from '@/platform/files';
import { showDownloadDisabledAlert, showDownloadFailedAlert } from '@/posts/files/alerts';
import { isText, openInViewer, previewTextFile } from '@/posts/files/open-document';
import { cancel, download, getPart, isCancelled } from '@/shell/files/transfers';
import { useTransfer } from '@/shell/files/useTransfer';
import { notePlace } from '@/shell/navigation/place';

/** So long the full circle shows before the document opens. */
const OPENING_DELAY = 2000;

/** Brings a document to the device and opens it. `part` goes from 0 to 1, and is null while nothing is under way. */
export function useDocumentPreview(file: FileInfo) {
  const intl = useIntl();
  const canDownloadFiles = useSelector(canDownloadFilesOnMobile);
  const transfer = useTransfer(file.id);
  const [isReady, setReady] = useState(false);
  /** The visit that may open the document; none after the view has gone. */
  const current = useRef<{ isDropped: boolean } | null>(null);
  useEffect(
    () => () => {
      current.current = null;
    },
    [],
  );

  async function downloadAndPreviewFile(): Promise<void> {
    const visit = { isDropped: false };
    const place = notePlace();
    current.current = visit;
    const isWanted = () => current.current === visit;
    try {
      const wasHere = await exists(getCopyPath(file));
      const path = await download(file);
      if (!wasHere && isWanted()) {
        setReady(true);
        await new Promise((resolve) => setTimeout(resolve, OPENING_DELAY));
      }
      if (!isWanted()) return;
      setReady(false);
      // It is on the device now, and opens at once when it is pressed again.
      if (place.isLeft()) return;
      if (isText(file)) await previewTextFile(intl, file, path);
      else if (!visit.isDropped) await openInViewer(intl, file, path);
    } catch (error) {
      if (isWanted() && !isCancelled(error)) showDownloadFailedAlert(intl);
    }
  }

  function handlePreviewPress(): void {
    if (!canDownloadFiles) {
      showDownloadDisabledAlert(intl);
    } else if (transfer?.status === 'running') {
      cancel(file.id);
    } else if (isReady) {
      if (current.current) current.current.isDropped = true;
      setReady(false);
    } else {
      void downloadAndPreviewFile();
    }
  }

  const part = isReady ? 1 : transfer?.status === 'running' ? getPart(transfer, file.size) : null;
  return { part, handlePreviewPress };
}
