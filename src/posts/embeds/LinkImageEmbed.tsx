import { type ReactNode, useRef, useState } from 'react';
import { Pressable, StyleSheet, View, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import type { ImageDimensions } from '@/client/records';
import { getCaption, previewPicture } from '@/markdown/view/blocks/preview-picture';
import { useRemotePicture } from '@/markdown/view/blocks/useRemotePicture';
import { getRoom } from '@/posts/embeds/sizes';
import { OnPicture } from '@/posts/parts/OnPicture';
import type { PostPartProps } from '@/posts/parts/PostParts';
import { getDimensions } from '@/shell/device/device';
import { calculateDimensions, isGifTooLarge } from '@/ui/images/image-sizing';
import { ProgressiveImage } from '@/ui/images/ProgressiveImage';

type LinkImageEmbedProps = Pick<PostPartProps, 'place' | 'theme' | 'isReplyPost' | 'onHold'> & {
  uri: string;
  imageMetadata?: ImageDimensions;
  /** Stands on the picture. */
  time?: ReactNode;
  /** In place of a picture that cannot be shown. */
  missing: ReactNode;
};

/** The picture that a message links to. A tap shows it on the whole screen. */
export function LinkImageEmbed(props: LinkImageEmbedProps) {
  const { uri, imageMetadata, place, theme, isReplyPost, onHold, time, missing } = props;
  const device = useSelector(getDimensions);
  const picture = useRemotePicture(uri, imageMetadata);
  const [brokenUri, setBrokenUri] = useState('');
  const frame = useRef<View>(null);
  if (picture.failed || brokenUri === uri || isGifTooLarge(imageMetadata)) return missing;

  const { width, height } = calculateDimensions(picture.height, picture.width, getRoom(device, 'picture', isReplyPost));
  const caption = getCaption(uri);
  // The bubble around it may be narrower, and a card shows it over its whole width.
  const size: ViewStyle | null =
    width && height ? { aspectRatio: width / height, width: place === 'card' ? '100%' : width } : null;
  return (
    <View ref={frame} style={[styles.frame, place !== 'card' && styles.round, size ?? styles.unknown]}>
      <Pressable
        accessibilityRole="imagebutton"
        accessibilityLabel={caption}
        testID="link-picture"
        onPress={() => previewPicture(frame.current, caption, picture)}
        onLongPress={onHold}
        style={styles.fill}
      >
        {size && (
          <ProgressiveImage
            imageUri={uri}
            resizeMode="contain"
            onError={() => setBrokenUri(uri)}
            style={StyleSheet.absoluteFill}
          />
        )}
      </Pressable>
      {time && <OnPicture theme={theme}>{time}</OnPicture>}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { maxWidth: '100%', overflow: 'hidden' },
  round: { borderRadius: 10 },
  unknown: { height: 150 },
  fill: { flex: 1 },
});
