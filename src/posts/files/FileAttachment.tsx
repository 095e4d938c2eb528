import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { getFormattedFileSize } from '@/entities/files/helpers';
import type { Theme } from '@/entities/preferences/theme';
import { Text } from '@/platform/text';
import { FileAttachmentDocument } from '@/posts/files/FileAttachmentDocument';
import { FileName } from '@/posts/files/FileName';
import type { GalleryFile } from '@/posts/files/gallery-files';
import { useDocumentPreview } from '@/posts/files/useDocumentPreview';
import { FileAttachmentIcon } from '@/ui/images/FileAttachmentIcon';
import { Touchable } from '@/ui/touch/Touchable';

export type FileAttachmentProps = {
  file: GalleryFile;
  theme: Theme;
  /** Of the words round it. */
  color: string;
  onPreviewPress: () => void;
  onLongPress?: () => void;
};

/** A file that is looked at in the viewer: its kind, its name and its size. */
export function FileAttachment({ onPreviewPress, ...props }: FileAttachmentProps) {
  return (
    <Tile {...props} onPress={onPreviewPress}>
      <FileAttachmentIcon file={props.file} theme={props.theme} color={props.color} />
    </Tile>
  );
}

/** A file that opens where it stands. */
export function DocumentAttachment(props: Omit<FileAttachmentProps, 'onPreviewPress'>) {
  const { part, handlePreviewPress } = useDocumentPreview(props.file);
  return (
    <Tile {...props} onPress={handlePreviewPress}>
      <FileAttachmentDocument file={props.file} theme={props.theme} color={props.color} part={part} />
    </Tile>
  );
}

type TileProps = Omit<FileAttachmentProps, 'onPreviewPress'> & { onPress: () => void; children: ReactNode };

function Tile({ file, color, onPress, onLongPress, children }: TileProps) {
  return (
    <Touchable testID="file-attachment" onPress={onPress} onLongPress={onLongPress} style={styles.tile}>
      <View style={styles.icon}>{children}</View>
      <View style={styles.texts}>
        <FileName name={file.name.trim()} style={[styles.name, { color }]} />
        <Text numberOfLines={1} style={[styles.size, { color }]}>
          {getFormattedFileSize(file)}
        </Text>
      </View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  tile: { flexDirection: 'row', alignItems: 'center' },
  icon: { margin: 8 },
  texts: { flexShrink: 1, paddingRight: 8 },
  name: { fontSize: 14, lineHeight: 20, fontWeight: '500' },
  size: { fontSize: 14, lineHeight: 20, opacity: 0.7 },
});
