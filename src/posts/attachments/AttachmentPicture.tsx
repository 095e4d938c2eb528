import { useRef, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useStore } from 'react-redux';
import type { ImageDimensions } from '@/client/records';
import type { Theme } from '@/entities/preferences/theme';
import { getCaption, previewPicture } from '@/markdown/view/blocks/preview-picture';
import { useRemotePicture } from '@/markdown/view/blocks/useRemotePicture';
import { getRoom } from '@/posts/embeds/sizes';
import { getDimensions } from '@/shell/device/device';
import type { StoreState } from '@/store/state';
import { calculateDimensions, isGifTooLarge } from '@/ui/images/image-sizing';
import { ProgressiveImage } from '@/ui/images/ProgressiveImage';
import { changeOpacity } from '@/ui/theme/theme';

type AttachmentPictureProps = { imageUrl: string; imageMetadata?: ImageDimensions; theme: Theme };

/** The picture at the end of an attachment. A tap shows it on the whole screen. */
export function AttachmentPicture(props: AttachmentPictureProps) {
  return props.imageUrl && !isGifTooLarge(props.imageMetadata) ? <Picture {...props} /> : null;
}

function Picture({ imageUrl, imageMetadata, theme }: AttachmentPictureProps) {
  const store = useStore<StoreState>();
  const [room] = useState(() => getRoom(getDimensions(store.getState()), 'attachment'));
  const picture = useRemotePicture(imageUrl, imageMetadata);
  const frame = useRef<View>(null);
  const { width, height } = calculateDimensions(picture.height, picture.width, room);
  if (!width || !height) return null;
  const caption = getCaption(imageUrl);
  return (
    <View
      ref={frame}
      style={[
        styles.frame,
        { aspectRatio: width / height, borderColor: changeOpacity(theme.colors.textHighlighted, 0.1), width },
      ]}
    >
      <Pressable
        accessibilityRole="imagebutton"
        accessibilityLabel={caption}
        onPress={() => previewPicture(frame.current, caption, picture)}
        style={{ flex: 1 }}
      >
        <ProgressiveImage imageUri={imageUrl} resizeMode="contain" style={StyleSheet.absoluteFill} />
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { borderRadius: 2, borderWidth: 1, marginTop: 10, maxWidth: '100%', overflow: 'hidden' },
});
