import type { Ref } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { type AnyFile, type FileKind, getFileType } from '@/entities/files/kinds';
import type { Theme } from '@/entities/preferences/theme';
import { fetchEarly } from '@/platform/image';
import { ATTACHMENT_ICON_HEIGHT, ATTACHMENT_ICON_WIDTH } from '@/ui/images/attachments';

const ICONS: Record<FileKind, number> = {
  audio: fetchEarly(require('../../../assets/images/icons/audio.png')),
  code: fetchEarly(require('../../../assets/images/icons/code.png')),
  image: fetchEarly(require('../../../assets/images/icons/image.png')),
  other: fetchEarly(require('../../../assets/images/icons/generic.png')),
  patch: fetchEarly(require('../../../assets/images/icons/patch.png')),
  pdf: fetchEarly(require('../../../assets/images/icons/pdf.png')),
  presentation: fetchEarly(require('../../../assets/images/icons/ppt.png')),
  spreadsheet: fetchEarly(require('../../../assets/images/icons/excel.png')),
  text: fetchEarly(require('../../../assets/images/icons/text.png')),
  video: fetchEarly(require('../../../assets/images/icons/video.png')),
  word: fetchEarly(require('../../../assets/images/icons/word.png')),
};

export type FileAttachmentIconProps = {
  file: AnyFile;
  iconHeight?: number;
  iconWidth?: number;
  wrapperHeight?: number;
  wrapperWidth?: number;
  onCaptureRef?: Ref<View>;
  /** Tints the icon; the viewer is dark in every theme. */
  theme: Theme;
  /** For an icon among words of another colour. */
  color?: string;
};

export function FileAttachmentIcon({
  file,
  iconHeight = ATTACHMENT_ICON_HEIGHT,
  iconWidth = ATTACHMENT_ICON_WIDTH,
  wrapperHeight = ATTACHMENT_ICON_HEIGHT,
  wrapperWidth = ATTACHMENT_ICON_WIDTH,
  onCaptureRef,
  theme,
  color = theme.colors.textHighlighted,
}: FileAttachmentIconProps) {
  return (
    <View ref={onCaptureRef} style={[styles.box, { width: wrapperWidth, height: wrapperHeight }]}>
      <Image
        source={ICONS[getFileType(file)]}
        resizeMode="contain"
        tintColor={color}
        style={[styles.icon, { width: iconWidth, height: iconHeight }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  box: { alignItems: 'center', justifyContent: 'center' },
  icon: { maxWidth: '100%', maxHeight: '100%' },
});
