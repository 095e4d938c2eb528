import { type ReactNode, useState } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import type { ImageDimensions } from '@/client/records';
import { getCaption } from '@/markdown/view/blocks/preview-picture';
import { useRemotePicture } from '@/markdown/view/blocks/useRemotePicture';
import { PressablePicture } from '@/posts/embeds/PressablePicture';
import { getRoom } from '@/posts/embeds/sizes';
import { hasRoomForTime, OnPicture } from '@/posts/parts/OnPicture';
import type { PostPartProps } from '@/posts/parts/PostParts';
import { getDimensions } from '@/shell/device/device';
import { calculateDimensions, isGifTooLarge } from '@/ui/images/image-sizing';

type LinkImageEmbedProps = Pick<PostPartProps, 'place' | 'theme' | 'inset' | 'isReplyPost' | 'onHold'> & {
  uri: string;
  imageMetadata?: ImageDimensions;
  /** Stands on the picture. */
  time?: ReactNode;
  /** In place of a picture that cannot be shown. */
  missing: ReactNode;
};

/** The picture that a message links to. A tap shows it on the whole screen. */
export function LinkImageEmbed(props: LinkImageEmbedProps) {
  const { uri, imageMetadata, place, theme, inset, isReplyPost, onHold, time, missing } = props;
  const device = useSelector(getDimensions);
  const picture = useRemotePicture(uri, imageMetadata);
  const [brokenUri, setBrokenUri] = useState('');
  if (picture.failed || brokenUri === uri || isGifTooLarge(imageMetadata)) return missing;

  const shown = calculateDimensions(picture.height, picture.width, getRoom(device, 'picture', isReplyPost));
  const { width, height } = shown;
  const isTimeOnPicture = hasRoomForTime(shown);
  // The bubble around it may be narrower, and a card shows it over its whole width.
  const size: ViewStyle | null =
    width && height ? { aspectRatio: width / height, width: place === 'card' ? '100%' : width } : null;
  return (
    <>
      <PressablePicture
        uri={uri}
        caption={getCaption(uri)}
        picture={picture}
        testID="link-picture"
        onLongPress={onHold}
        onError={() => setBrokenUri(uri)}
        style={[place !== 'card' && styles.round, size ?? styles.unknown]}
      >
        {time && isTimeOnPicture && <OnPicture theme={theme}>{time}</OnPicture>}
      </PressablePicture>
      {time && !isTimeOnPicture && <View style={inset}>{time}</View>}
    </>
  );
}

const styles = StyleSheet.create({ round: { borderRadius: 10 }, unknown: { height: 150 } });
