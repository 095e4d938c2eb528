import { useEffect, useMemo, useRef } from 'react';
import { useDispatch } from 'react-redux';
import type { Dispatch, PlainThunk } from '@/client/actions/types';
import { EventEmitter } from '@/common/events';
import { initUploadFiles } from '@/composer/draft-actions';
import { type FileOwner, offerFiles } from '@/composer/files/check-files';
import { getFormattedFileSize } from '@/entities/files/helpers';
import { useIntl } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import { takeLate } from '@/platform/pickers';
import type { PickedFile } from '@/platform/pickers/types';
import type { DraftPlace } from '@/store/state';

const WARNING_TIME = 3000;

/** Adds the picture for which the phone has ended the app, if there is one, to the draft that it was taken for. */
const addLateFile = (): PlainThunk<Promise<void>> => async (dispatch) => {
  const late = await takeLate();
  if (late) dispatch(initUploadFiles(JSON.parse(late.purpose), [late.file]));
};

/** Puts picked and pasted files into a draft. What is told instead shows where the draft's files are shown. */
export function useAttachments({ channelId, rootId }: DraftPlace, fileCount: number, maxFileSize: number) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  useEffect(() => void dispatch(addLateFile()), [dispatch]);

  /** For whatever lets the user pick files. */
  const fileOwner = useMemo(
    () =>
      ({
        fileCount,
        maxFileSize,
        draft: { channelId, rootId },
        uploadFiles: (files) => dispatch(initUploadFiles({ channelId, rootId }, files)),
        onShowFileMaxWarning: () => EventEmitter.emit('fileMaxWarning'),
        onShowFileSizeWarning(filename) {
          const max = getFormattedFileSize({ size: maxFileSize });
          EventEmitter.emit('fileSizeWarning', intl.formatMessage({ id: 'file_upload.fileAbove' }, { max, filename }));
          clearTimeout(timer.current);
          timer.current = setTimeout(() => EventEmitter.emit('fileSizeWarning', null), WARNING_TIME);
        },
      }) satisfies FileOwner,
    [dispatch, intl, channelId, rootId, fileCount, maxFileSize],
  );

  function handlePasteFiles(error: string | null, files: PickedFile[]): void {
    if (!error) void offerFiles(files, fileOwner);
    else {
      alert(
        intl.formatMessage({ id: 'mobile.files_paste.error_title' }),
        intl.formatMessage({ id: 'mobile.files_paste.error_description' }),
        [{ text: intl.formatMessage({ id: 'mobile.files_paste.error_dismiss' }) }],
      );
    }
  }

  return { fileOwner, handlePasteFiles };
}
