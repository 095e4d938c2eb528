import { toError } from '@/common/errors';
import { type FileOwner, offerFiles, showFileError } from '@/composer/files/check-files';
import { getPermissionDeniedMessage } from '@/composer/files/permission-texts';
import { getErrorText } from '@/i18n/errors';
import { useIntl } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import { openSettings } from '@/platform/linking';
import { checkPermission, openCamera, openDocuments, openLibrary, requestPermission } from '@/platform/pickers';
import type { Picked } from '@/platform/pickers/types';
import { isCancelled } from '@/shell/files/transfers';

export type FilePickerOptions = FileOwner & {
  /** What the file browser offers, as a MIME type. */
  browseFileTypes?: string;
};

const QUALITY = { quality: 0.8, videoQuality: 'high' } as const;

/** The ways to pick a file for somebody. */
export function useFilePicker({ browseFileTypes = '*/*', ...owner }: FilePickerOptions) {
  const intl = useIntl();
  const purpose = owner.draft && JSON.stringify(owner.draft);

  /** Closing a picker without a choice says nothing. Any other failure does, such as a full disk. */
  async function handleAnswer(answer: Promise<Picked>): Promise<void> {
    const picked = await answer.catch(
      (error: unknown): Picked =>
        isCancelled(error) ? { didCancel: true } : { error: getErrorText(intl, toError(error)) },
    );
    if ('error' in picked) showFileError(picked.error);
    else if (!('didCancel' in picked)) await offerFiles([picked], owner);
  }

  const attachFileFromCamera = (mediaType: 'photo' | 'video') => {
    const permissionDenied = getPermissionDeniedMessage(intl, mediaType === 'video' ? 'video_camera' : 'camera');
    return handleAnswer(openCamera({ ...QUALITY, mediaType, permissionDenied, purpose }));
  };
  const attachFromLibrary = (mediaType: 'photo' | 'video') =>
    handleAnswer(
      openLibrary({ ...QUALITY, mediaType, permissionDenied: getPermissionDeniedMessage(intl, mediaType), purpose }),
    );

  async function hasStoragePermission(): Promise<boolean> {
    const grant = await checkPermission('readStorage');
    if (grant === 'granted') return true;
    if (grant !== 'blocked') return (await requestPermission('readStorage')) === 'granted';
    const { title, text, okTitle, reTryTitle } = getPermissionDeniedMessage(intl, 'storage');
    alert(title, text, [{ text: okTitle }, { text: reTryTitle, onPress: openSettings }]);
    return false;
  }

  return {
    attachPhotoFromCamera: () => attachFileFromCamera('photo'),
    attachVideoFromCamera: () => attachFileFromCamera('video'),
    attachFileFromLibrary: () => attachFromLibrary('photo'),
    attachVideoFromLibraryAndroid: () => attachFromLibrary('video'),
    async attachFileFromFiles(): Promise<void> {
      if (!(await hasStoragePermission())) return;
      await handleAnswer(openDocuments([browseFileTypes]));
    },
  };
}
