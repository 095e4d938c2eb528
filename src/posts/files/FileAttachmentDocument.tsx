import { StyleSheet, View } from 'react-native';
import type { FileInfo } from '@/client/records';
import type { Theme } from '@/entities/preferences/theme';
import { Text } from '@/platform/text';
import { ProgressRing } from '@/platform/widgets/ProgressRing';
import { FileAttachmentIcon, type FileAttachmentIconProps } from '@/ui/images/FileAttachmentIcon';
import { changeOpacity } from '@/ui/theme/theme';

type FileAttachmentDocumentProps = Omit<FileAttachmentIconProps, 'file'> & {
  file: FileInfo;
  theme: Theme;
  /** How much of it is here, from 0 to 1; null while nobody fetches it. */
  part: number | null;
};

/** The icon of a document, or how far its download is. */
export function FileAttachmentDocument({ part, ...icon }: FileAttachmentDocumentProps) {
  if (part === null) return <FileAttachmentIcon {...icon} />;
  const { stateInfo, textHighlighted } = icon.theme.colors;
  const { color = textHighlighted } = icon;
  const percent = Math.floor(part * 1000) / 10;
  return (
    <View style={[styles.box, { width: icon.wrapperWidth ?? 36, height: icon.wrapperHeight ?? 48 }]}>
      <ProgressRing size={40} width={4} fill={percent} color={stateInfo} trackColor={changeOpacity(color, 0.5)}>
        <Text style={[styles.percent, { color }]}>{`${percent}%`}</Text>
      </ProgressRing>
    </View>
  );
}

const styles = StyleSheet.create({
  box: { alignItems: 'center', justifyContent: 'center' },
  percent: { fontSize: 10, fontWeight: '700' },
});
