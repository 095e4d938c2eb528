import type { ReactNode } from 'react';
import { Client4 } from '@/client/client4';
import type { UserRecord } from '@/client/records';
import { AttachmentButton } from '@/composer/files/AttachmentButton';
import { getFormattedFileSize } from '@/entities/files/helpers';
import { useIntl } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import type { PickedFile } from '@/platform/pickers/types';
import type { OptionItem } from '@/ui/sheets/OptionsModal';

const MAX_SIZE = 20 * 1024 * 1024;

/** People are told this list as it stands, in this order. */
export const VALID_MIME_TYPES = [
  'image/jpeg',
  'image/jpeg',
  'image/jpg',
  'image/jp_',
  'application/jpg',
  'application/x-jpg',
  'image/pjpeg',
  'image/pipeg',
  'image/vnd.swiftview-jpeg',
  'image/x-xbitmap',
  'image/png',
  'application/png',
  'application/x-png',
  'image/bmp',
  'image/x-bmp',
  'image/x-bitmap',
  'image/x-xbitmap',
  'image/x-win-bitmap',
  'image/x-windows-bmp',
  'image/ms-bmp',
  'image/x-ms-bmp',
  'application/bmp',
  'application/x-bmp',
  'application/x-win-bitmap',
];

const RED = { color: '#CC3239' };

type ProfilePictureChooserProps = {
  currentUser: UserRecord;
  onChoose: (file: PickedFile) => void;
  removeProfileImage: () => void;
  /** The name of a picture that is not saved yet. */
  chosen?: string;
  /** The picture, which is the button. */
  children: ReactNode;
};

/** Lets people take or pick a picture of themselves, or go without one again. */
export function ProfilePictureChooser({
  currentUser,
  onChoose,
  removeProfileImage,
  chosen,
  children,
}: ProfilePictureChooserProps) {
  const intl = useIntl();
  const label = intl.formatMessage({ id: 'avatars.choose' });
  const hasOwnPicture = Client4.getProfilePictureUrl(currentUser.id, currentUser.last_picture_update).includes('?');
  const removeOption: OptionItem = {
    text: { id: 'mobile.edit_profile.remove_profile_photo' },
    action: removeProfileImage,
    textStyle: RED,
    icon: 'trash',
    iconStyle: RED,
  };

  const onShowFileSizeWarning = (filename: string) => {
    const max = getFormattedFileSize({ size: MAX_SIZE });
    alert(intl.formatMessage({ id: 'file_upload.fileAbove' }, { max, filename }));
  };
  const onShowUnsupportedMimeTypeWarning = () => {
    const mimeTypes = VALID_MIME_TYPES.join('\n');
    alert('', intl.formatMessage({ id: 'mobile.file_upload.unsupportedMimeType' }, { mimeTypes }));
  };

  return (
    <AttachmentButton
      wrapper
      label={chosen ? `${label}, ${chosen}` : label}
      browseFileTypes="image/*"
      canTakeVideo={false}
      canBrowseVideoLibrary={false}
      maxFileSize={MAX_SIZE}
      validMimeTypes={VALID_MIME_TYPES}
      uploadFiles={([file]) => file && onChoose(file)}
      onShowFileSizeWarning={onShowFileSizeWarning}
      onShowUnsupportedMimeTypeWarning={onShowUnsupportedMimeTypeWarning}
      extraOptions={hasOwnPicture ? [removeOption] : []}
    >
      {children}
    </AttachmentButton>
  );
}
