import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { useStore } from 'react-redux';
import type { ImageDimensions } from '@/client/records';
import type { Theme } from '@/entities/preferences/theme';
import { getCaption } from '@/markdown/view/blocks/preview-picture';
import { useRemotePicture } from '@/markdown/view/blocks/useRemotePicture';
import { PressablePicture } from '@/posts/embeds/PressablePicture';
import { getRoom } from '@/posts/embeds/sizes';
import { getDimensions } from '@/shell/device/device';
import type { StoreState } from '@/store/state';
import { calculateDimensions, isGifTooLarge } from '@/ui/images/image-sizing';
import { changeOpacity } from '@/ui/theme/theme';

type AttachmentPictureProps = {
  imageUrl: string;
  imageMetadata?: ImageDimensions;
  theme: Theme;
  onHold?: () => void;
};

/** The picture at the end of an attachment. A tap shows it on the whole screen. */
export function AttachmentPicture(props: AttachmentPictureProps) {
  return props.imageUrl && !isGifTooLarge(props.imageMetadata) ? <Picture {...props} /> : null;
}

function Picture({ imageUrl, imageMetadata, theme, onHold }: AttachmentPictureProps) {
  const store = useStore<StoreState>();
  const [room] = useState(() => getRoom(getDimensions(store.getState()), 'attachment'));
  const picture = useRemotePicture(imageUrl, imageMetadata);
  const { width, height } = calculateDimensions(picture.height, picture.width, room);
  if (!width || !height) return null;
  const borderColor = changeOpacity(theme.colors.textHighlighted, 0.1);
  return (
    <PressablePicture
      uri={imageUrl}
      caption={getCaption(imageUrl)}
      picture={picture}
      onLongPress={onHold}
      style={[styles.frame, { aspectRatio: width / height, borderColor, width }]}
    />
  );
}

const styles = StyleSheet.create({
  frame: { borderRadius: 2, borderWidth: 1, marginTop: 10 },
});
