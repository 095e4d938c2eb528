import { type Ref, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getFilePreviewUrl, getFileThumbnailUrl, getFileUrl } from '@/entities/files/addresses';
import { type AnyFile, isGif } from '@/entities/files/kinds';
import { getTheme } from '@/entities/preferences/selectors';
import { ImageCache } from '@/ui/images/image-cache';
import type { MaybeSize } from '@/ui/images/image-sizing';
import { ProgressiveImage, type ProgressiveImageProps } from '@/ui/images/ProgressiveImage';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';

const PLACEHOLDER = require('../../../assets/images/thumb.png');
const SMALL = 48;

export type FileAttachmentImageProps = {
  /** Without an id and a local path only the placeholder shows. */
  file: AnyFile & { width?: number; height?: number };
  onCaptureRef?: Ref<View>;
  resizeMode?: ProgressiveImageProps['resizeMode'];
  /** The post has this picture and no other file. */
  isSingleImage?: boolean;
  imageDimensions?: MaybeSize | null;
  isBulletin?: boolean;
};

function sourcesOf({ id, localPath }: AnyFile, isBulletin: boolean): ProgressiveImageProps {
  if (localPath) return { defaultSource: { uri: localPath } };
  const placeholder = { defaultSource: PLACEHOLDER, tintDefaultSource: true };
  if (!id) return placeholder;
  const imageUri = isBulletin ? getFileUrl(id) : getFilePreviewUrl(id);
  return { ...placeholder, thumbnailUri: getFileThumbnailUrl(id), imageUri };
}

/** The tile of an attached picture. */
export function FileAttachmentImage({
  file,
  onCaptureRef,
  resizeMode = 'cover',
  isSingleImage = false,
  imageDimensions,
  isBulletin = false,
}: FileAttachmentImageProps) {
  const style = getStyleSheet(useSelector(getTheme));
  const { id, name, width = 0, height = 0 } = file;
  const movingId = isGif(file) ? id : undefined;

  useEffect(() => {
    // Previews stand still, so the viewer wants the file itself.
    if (movingId) void ImageCache.cache(name, getFileUrl(movingId));
  }, [movingId, name]);

  const picture = { ...sourcesOf(file, isBulletin), filename: name ?? undefined };
  const tile = [style.tile, isBulletin && style.square];
  const spacer = <View style={style.spacer} />;

  if ((width && width <= SMALL) || (height && height <= SMALL)) {
    const box = isSingleImage ? [style.smallBox, width > SMALL && style.wide] : tile;
    return (
      <View ref={onCaptureRef} style={[box, style.framed]}>
        {isSingleImage ? null : spacer}
        <View style={style.middle}>
          <ProgressiveImage {...picture} resizeMode="contain" style={{ width, height }} />
        </View>
      </View>
    );
  }

  // A single picture of unknown size is a square like those in a row.
  const size = isSingleImage && imageDimensions?.width ? imageDimensions : null;
  // What stands round it may be narrower.
  const shape = size && { width: size.width, maxWidth: '100%' as const, aspectRatio: size.width / size.height };
  return (
    <View ref={onCaptureRef} style={[tile, shape]}>
      {size ? null : spacer}
      <ProgressiveImage {...picture} resizeMode={resizeMode} style={StyleSheet.absoluteFill} />
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  tile: { borderRadius: 10, overflow: 'hidden' },
  square: { borderRadius: 0 },
  /** As high as it is wide. */
  spacer: { paddingBottom: '100%' },
  smallBox: { width: SMALL, height: SMALL, overflow: 'hidden' },
  wide: { width: '100%' },
  framed: { borderWidth: 1, borderRadius: 8, borderColor: changeOpacity(colors.textHighlighted, 0.4) },
  middle: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
}));
