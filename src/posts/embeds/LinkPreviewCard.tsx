import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import type { Dict, ImageDimensions, OpenGraphRecord } from '@/client/records';
import { getOpenGraphMetadata } from '@/entities/posts/actions';
import { useRemotePicture } from '@/markdown/view/blocks/useRemotePicture';
import { useLinkPress } from '@/markdown/view/links/useLinkPress';
import { Text } from '@/platform/text';
import { getBestImageUrl, getFilename, type PageImage } from '@/posts/embeds/best-image';
import { PressablePicture } from '@/posts/embeds/PressablePicture';
import { getRoom } from '@/posts/embeds/sizes';
import type { PostPartProps } from '@/posts/parts/PostParts';
import { getDimensions } from '@/shell/device/device';
import { calculateDimensions } from '@/ui/images/image-sizing';
import { changeOpacity } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

type LinkPreviewCardProps = Pick<PostPartProps, 'styles' | 'isReplyPost' | 'onHold' | 'onPermalinkPress'> & {
  link: string;
  /** Asked for when it is missing. */
  openGraphData?: OpenGraphRecord;
  imagesMetadata?: Dict<ImageDimensions>;
};

/** Tells what the page is about that a message links to. */
export function LinkPreviewCard(props: LinkPreviewCardProps) {
  const { link, openGraphData: page, imagesMetadata, styles: text, isReplyPost, onHold } = props;
  const dispatch = useDispatch<Dispatch>();
  const goToLink = useLinkPress(props.onPermalinkPress);
  const room = getRoom(useSelector(getDimensions), 'page', isReplyPost);
  const isMissing = !page;
  useEffect(() => {
    if (isMissing) void dispatch(getOpenGraphMetadata(link));
  }, [dispatch, isMissing, link]);
  if (!page) return null;

  const { color } = text.messageStyle;
  const image = getBestImageUrl(page, room, imagesMetadata);
  return (
    <View testID="link-preview" style={[styles.card, { borderColor: changeOpacity(color, 0.2) }]}>
      {page.site_name ? (
        <Text numberOfLines={1} style={[styles.site, { color: changeOpacity(color, 0.6) }]}>
          {page.site_name}
        </Text>
      ) : null}
      <Touchable accessibilityRole="link" onPress={() => goToLink(link)} onLongPress={onHold}>
        <Text
          numberOfLines={3}
          style={[text.messageStyle, text.textStyles.link, styles.title, isReplyPost && styles.reply]}
        >
          {page.title || page.url || link}
        </Text>
      </Touchable>
      {page.description ? (
        <Text numberOfLines={5} style={[text.messageStyle, styles.description]}>
          {page.description}
        </Text>
      ) : null}
      {image && <Picture key={image.url} {...image} room={room} color={color} onHold={onHold} />}
    </View>
  );
}

type PictureProps = PageImage & { room: number; color: string; onHold?: () => void };

function Picture({ url, size, room, color, onHold }: PictureProps) {
  const picture = useRemotePicture(url, size);
  const { width, height } = calculateDimensions(picture.height, picture.width, room);
  if (picture.failed) return null;
  return (
    <PressablePicture
      uri={url}
      caption={getFilename(url)}
      picture={picture}
      onLongPress={onHold}
      style={[
        styles.picture,
        { borderColor: changeOpacity(color, 0.2) },
        width && height ? { aspectRatio: width / height, width } : { height: 150, width: room },
      ]}
    />
  );
}

const styles = StyleSheet.create({
  card: { borderRadius: 3, borderWidth: 1, marginTop: 10, padding: 10 },
  site: { fontSize: 12, marginBottom: 10 },
  title: { fontWeight: '500' },
  reply: { paddingRight: 10 },
  description: { marginTop: 5 },
  picture: { borderRadius: 3, borderWidth: 1, marginTop: 5 },
});
