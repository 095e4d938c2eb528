import { type ReactNode, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { AppConfig } from '@/config';
import { getConfig } from '@/entities/general/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { useRemotePicture } from '@/markdown/view/blocks/useRemotePicture';
import { playYouTubeVideo } from '@/posts/embeds/play-video';
import { calculateYouTubeImageDimensions, VIDEO_BOX } from '@/posts/embeds/sizes';
import { OnPicture } from '@/posts/parts/OnPicture';
import type { PostPartProps } from '@/posts/parts/PostParts';
import { getDimensions } from '@/shell/device/device';
import type { StoreState } from '@/store/state';
import { ProgressiveImage } from '@/ui/images/ProgressiveImage';
import { getYouTubeVideoId } from '@/ui/links/urls';
import { Touchable } from '@/ui/touch/Touchable';

const PLAY = require('../../../assets/images/youtube-play-icon.png');

type VideoEmbedProps = Pick<PostPartProps, 'place' | 'theme' | 'onHold'> & {
  /** As it stands in the message. */
  link: string;
  /** Where it leads. */
  location: string;
  /** Stands on the picture. */
  time?: ReactNode;
  /** In place of a video whose picture cannot be shown. */
  missing: ReactNode;
};

/** A still of the video that a message links to. A tap plays it. */
export function VideoEmbed({ link, location, place, theme, onHold, time, missing }: VideoEmbedProps) {
  const intl = useIntl();
  const device = useSelector(getDimensions);
  const apiKey = useSelector((state: StoreState) => getConfig(state).GoogleDeveloperKey ?? '');
  const stills = `${AppConfig.VideoThumbnailHost}/vi/${getYouTubeVideoId(location)}`;
  const still = `${stills}/hqdefault.jpg`;
  const picture = useRemotePicture(still);
  const [brokenUri, setBrokenUri] = useState('');
  if (picture.failed || brokenUri === still) return missing;

  const isMeasured = picture.width > 0 && picture.height > 0;
  const size = isMeasured ? calculateYouTubeImageDimensions(device, picture.width, picture.height) : VIDEO_BOX;
  return (
    <View style={[styles.frame, place === 'card' ? styles.card : size]}>
      <Touchable
        accessibilityLabel={link}
        testID="link-video"
        onPress={() => void playYouTubeVideo(link, location, apiKey, intl)}
        onLongPress={onHold}
        style={[styles.fill, place !== 'card' && styles.round]}
      >
        <ProgressiveImage
          thumbnailUri={`${stills}/default.jpg`}
          imageUri={still}
          resizeMode="cover"
          onError={() => setBrokenUri(still)}
          style={[StyleSheet.absoluteFill, styles.middle]}
        >
          <Image source={PLAY} style={styles.play} />
        </ProgressiveImage>
      </Touchable>
      {time && <OnPicture theme={theme}>{time}</OnPicture>}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { maxWidth: '100%' },
  card: { aspectRatio: 3 / 2, width: '100%' },
  fill: { flex: 1, overflow: 'hidden' },
  round: { borderRadius: 10 },
  middle: { alignItems: 'center', justifyContent: 'center' },
  play: { height: 48, width: 48 },
});
