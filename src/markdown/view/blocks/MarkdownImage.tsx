import { type ReactNode, useRef } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { ImageDimensions } from '@/client/records';
import { getAutolinkedUrlSchemes } from '@/entities/general/selectors';
import { getCaption, previewPicture } from '@/markdown/view/blocks/preview-picture';
import { useRemotePicture } from '@/markdown/view/blocks/useRemotePicture';
import { openLink } from '@/markdown/view/links/open-link';
import { useCopySheet } from '@/markdown/view/links/useCopySheet';
import { CachedImage } from '@/platform/image';
import { Text } from '@/platform/text';
import { getDimensions } from '@/shell/device/device';
import { AppRuntimeState } from '@/shell/navigation/runtime-state';
import { calculateDimensions, isGifTooLarge } from '@/ui/images/image-sizing';
import { ProgressiveImage } from '@/ui/images/ProgressiveImage';
import { Touchable } from '@/ui/touch/Touchable';

const BROKEN_IMAGE = require('../../../../assets/images/broken-image.png');

const VIEWPORT_MARGIN = 66;
const REPLY_INDENT = 13;

export interface MarkdownImageProps {
  /** The address as it was written. */
  source: string;
  /** Where the link leads that the picture stood in. */
  linkDestination?: string;
  imagesMetadata?: Readonly<Record<string, ImageDimensions>>;
  isReplyPost?: boolean;
  errorTextStyle?: StyleProp<TextStyle>;
  /** The description of the picture, drawn. It stands in for a picture that could not be had. */
  children?: ReactNode;
  /** The same in words, for those who do not see the picture. */
  description?: string;
}

export function MarkdownImage({ imagesMetadata = {}, ...props }: MarkdownImageProps) {
  const metadata = Object.hasOwn(imagesMetadata, props.source) ? imagesMetadata[props.source] : undefined;
  return isGifTooLarge(metadata) ? null : <Picture {...props} metadata={metadata} />;
}

type PictureProps = Omit<MarkdownImageProps, 'imagesMetadata'> & { metadata?: ImageDimensions };

function Picture(props: PictureProps) {
  const { source, metadata, linkDestination, isReplyPost, errorTextStyle, description, children } = props;
  const { deviceWidth, deviceHeight } = useSelector(getDimensions);
  const schemes = useSelector(getAutolinkedUrlSchemes);
  const offerCopy = useCopySheet();
  const frame = useRef<View>(null);

  const url = source.startsWith('/') ? `${AppRuntimeState.currentServerUrl ?? ''}${source}` : source;
  const picture = useRemotePicture(url, metadata);

  const viewPortWidth = Math.min(deviceWidth, deviceHeight) - VIEWPORT_MARGIN - (isReplyPost ? REPLY_INDENT : 0);
  const { width, height } = calculateDimensions(picture.height, picture.width, viewPortWidth);

  const caption = getCaption(url);
  const copy = () => offerCopy({ id: 'mobile.markdown.link.copy_url' }, linkDestination || source);

  let drawn: ReactNode = null;
  if (width && height) {
    drawn = (
      <Touchable
        accessibilityLabel={description || caption}
        onPress={() => previewPicture(frame.current, caption, picture)}
        onLongPress={copy}
        // The bubble or cell around it may be narrower.
        style={{ width, maxWidth: '100%', aspectRatio: width / height }}
      >
        <ProgressiveImage
          defaultSource={picture.uri ? { uri: picture.uri } : undefined}
          resizeMode="contain"
          style={styles.picture}
        />
      </Touchable>
    );
  } else if (picture.failed) {
    drawn = (
      <View style={styles.failed}>
        <CachedImage source={BROKEN_IMAGE} style={styles.broken} />
        <Text style={errorTextStyle}>{children}</Text>
      </View>
    );
  }
  if (drawn && linkDestination) {
    drawn = (
      <Touchable
        accessibilityRole="link"
        onPress={() => openLink(linkDestination, schemes)}
        onLongPress={copy}
        style={styles.link}
      >
        {drawn}
      </Touchable>
    );
  }
  return (
    <View ref={frame} style={styles.frame}>
      {drawn}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { marginBottom: 5, alignItems: 'flex-start' },
  link: { maxWidth: '100%' },
  failed: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  picture: { width: '100%', height: '100%' },
  broken: { width: 24, height: 24 },
});
