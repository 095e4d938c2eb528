import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Text } from '@/platform/text';
import type { GalleryFile } from '@/posts/files/gallery-files';
import { FileAttachmentImage } from '@/ui/images/FileAttachmentImage';
import { calculateBulletinImageDimensions, calculateDimensions, type Size } from '@/ui/images/image-sizing';
import { Touchable } from '@/ui/touch/Touchable';

const MAX_VISIBLE = 4;

export type PictureRowProps = {
  pictures: readonly GalleryFile[];
  /** At most; a narrower place makes the pictures smaller. */
  width: number;
  /** Pictures of bulletins show whole, as high as their shapes want. */
  isBulletin: boolean;
  onPress: (index: number) => void;
  onLongPress?: () => void;
};

/** The pictures of a post side by side. They have their sizes before they are loaded. */
export function PictureRow({ pictures, width, isBulletin, onPress, onLongPress }: PictureRowProps) {
  const window = useWindowDimensions();
  const isSingle = pictures.length === 1;
  const hidden = pictures.length - MAX_VISIBLE;

  return (
    <View style={[styles.row, !isSingle && { width, maxWidth: '100%' }]}>
      {pictures.slice(0, MAX_VISIBLE).map((file, index) => {
        const size = isBulletin
          ? calculateBulletinImageDimensions(file.height, file.width, width)
          : isSingle
            ? calculateDimensions(file.height, file.width, width, window.height)
            : null;
        // Shares that follow the shapes make whole pictures equally high.
        const share = size?.width ? size.width / size.height : 1;
        return (
          <Touchable
            key={file.id}
            testID="file-picture"
            accessibilityLabel={file.name}
            activeOpacity={1}
            onPress={() => onPress(index)}
            onLongPress={onLongPress}
            style={isSingle ? { width: size?.width ?? width, maxWidth: '100%' } : { flex: share }}
          >
            <FileAttachmentImage
              file={file}
              isSingleImage={size !== null}
              imageDimensions={size}
              isBulletin={isBulletin}
            />
            {hidden > 0 && index === MAX_VISIBLE - 1 && <HiddenCount count={hidden} screen={window} />}
          </Touchable>
        );
      })}
    </View>
  );
}

function HiddenCount({ count, screen }: { count: number; screen: Size }) {
  const fontSize = Math.round((24 * Math.min(screen.width, screen.height)) / 320);
  return (
    <View style={styles.veil}>
      <Text style={{ color: '#fff', fontSize }}>{`+${count}`}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 8 },
  veil: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 5,
    backgroundColor: 'rgba(0, 0, 0, 0.6)',
  },
});
