import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { type FilePickerOptions, useFilePicker } from '@/composer/files/useFilePicker';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { Touchable } from '@/ui/touch/Touchable';

/** The photo library and the camera, each behind a round button. */
export function PhotoButtons(options: FilePickerOptions) {
  const intl = useIntl();
  const { colors } = useSelector(getTheme);
  const { attachFileFromLibrary, attachPhotoFromCamera } = useFilePicker(options);
  const buttons = [
    { icon: 'image-picture-regular', id: 'mobile.file_upload.library', attach: attachFileFromLibrary },
    { icon: 'camera-picture-regular', id: 'mobile.file_upload.camera_photo', attach: attachPhotoFromCamera },
  ] as const;
  return (
    <View style={styles.row}>
      {buttons.map(({ icon, id, attach }) => (
        <Touchable
          key={icon}
          testID={icon}
          accessibilityLabel={intl.formatMessage({ id })}
          onPress={() => void attach()}
          style={[styles.button, { backgroundColor: colors.layoutBottom }]}
        >
          <AmbrellIcon name={icon} size={20} color={colors.textHighlighted} />
        </Touchable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12 },
  button: { width: 44, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
});
