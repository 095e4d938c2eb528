import type { ReactNode } from 'react';
import { Image, StyleSheet } from 'react-native';
import { type FilePickerOptions, useFilePicker } from '@/composer/files/useFilePicker';
import type { MessageId } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { fetchEarly } from '@/platform/image';
import { MAX_FILE_COUNT } from '@/shell/chat/post-box';
import { showModalOverCurrentContext } from '@/shell/navigation/navigation';
import type { OptionItem } from '@/ui/sheets/OptionsModal';
import { Touchable } from '@/ui/touch/Touchable';

const CLIP = fetchEarly(require('../../../assets/images/attach_icon.png'));

export type AttachmentButtonProps = FilePickerOptions & {
  /** Called before the sheet of choices opens. */
  blurTextBox?: () => void;
  canBrowseFiles?: boolean;
  canBrowsePhotoLibrary?: boolean;
  canBrowseVideoLibrary?: boolean;
  canTakePhoto?: boolean;
  canTakeVideo?: boolean;
  /** Further choices, behind the others. */
  extraOptions?: readonly (OptionItem | null | undefined)[];
  /** Draws the children as the button, and offers all the choices. Else it is an icon that browses the files at once. */
  wrapper?: boolean;
  /** Names the button that the children draw. */
  label?: string;
  children?: ReactNode;
};

/** Lets the user pick a file, and hands it to its owner when it may be attached. */
export function AttachmentButton({
  blurTextBox,
  canBrowseFiles = true,
  canBrowsePhotoLibrary = true,
  canBrowseVideoLibrary = true,
  canTakePhoto = true,
  canTakeVideo = true,
  extraOptions = [],
  wrapper = false,
  label,
  children,
  ...options
}: AttachmentButtonProps) {
  const intl = useIntl();
  const picker = useFilePicker(options);

  function showFileAttachmentOptions(): void {
    const { fileCount = 0, maxFileCount = MAX_FILE_COUNT, onShowFileMaxWarning } = options;
    if (fileCount >= maxFileCount) {
      onShowFileMaxWarning?.();
      return;
    }
    const choices: [boolean, MessageId, string, () => unknown][] = [
      [canTakePhoto, 'mobile.file_upload.camera_photo', 'camera', picker.attachPhotoFromCamera],
      [canTakeVideo, 'mobile.file_upload.camera_video', 'video-camera', picker.attachVideoFromCamera],
      [canBrowsePhotoLibrary, 'mobile.file_upload.library', 'photo', picker.attachFileFromLibrary],
      [canBrowseVideoLibrary, 'mobile.file_upload.video', 'file-video-o', picker.attachVideoFromLibraryAndroid],
      [canBrowseFiles, 'mobile.file_upload.browse', 'file', picker.attachFileFromFiles],
    ];
    const items = choices
      .filter(([isOffered]) => isOffered)
      .map(([, id, icon, action]): OptionItem => ({ text: { id }, icon, action: () => void action() }));
    blurTextBox?.();
    void showModalOverCurrentContext('OptionsModal', {
      items: [...items, ...extraOptions.filter((option) => option != null)],
    });
  }

  if (wrapper) {
    return (
      <Touchable testID="attach" accessibilityLabel={label} onPress={showFileAttachmentOptions}>
        {children}
      </Touchable>
    );
  }
  return (
    <Touchable
      testID="attach"
      accessibilityLabel={intl.formatMessage({ id: 'mobile.file_upload.browse' })}
      onPress={() => void picker.attachFileFromFiles()}
      style={styles.button}
    >
      <Image source={CLIP} resizeMode="contain" style={styles.icon} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  button: { width: 45, height: 36, alignItems: 'center', justifyContent: 'center' },
  icon: { width: 22, height: 22 },
});
