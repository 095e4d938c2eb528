import { type ReactNode, type Ref, useEffect, useState } from 'react';
import { Image, type ImageStyle, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { CachedImage, type CachedImageProps, type ImageSource, useAttempt } from '@/platform/image';
import { ImageCache } from '@/ui/images/image-cache';
import { changeOpacity } from '@/ui/theme/theme';

const FULL_PICTURE_DELAY = 300;
const BLUR = 5;

export type ProgressiveImageProps = {
  /** The small version, shown first and blurred. */
  thumbnailUri?: string;
  imageUri?: string;
  /** Gives the kept file its extension. */
  filename?: string;
  /** Shown while there is no version of the picture. */
  defaultSource?: ImageSource;
  /** Draws the default small, in the middle and tinted. */
  tintDefaultSource?: boolean;
  style?: StyleProp<ViewStyle>;
  imageStyle?: StyleProp<ImageStyle>;
  resizeMode?: CachedImageProps['resizeMode'];
  onError?: CachedImageProps['onError'];
  /** Drawn over the picture. */
  children?: ReactNode;
  ref?: Ref<View>;
};

function useVersions({ thumbnailUri, imageUri, filename }: ProgressiveImageProps) {
  const [thumb, setThumb] = useState<string | null>(null);
  const [full, setFull] = useState<string | null>(null);
  const [isMissing, setIsMissing] = useState(false);
  const attempt = useAttempt(isMissing);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt asks anew
  useEffect(() => {
    let isWanted = true;
    let timer: ReturnType<typeof setTimeout> | undefined;

    async function loadFull() {
      const uri = imageUri ? await ImageCache.cache(filename, imageUri) : null;
      if (!isWanted) return;
      setFull(uri);
      setIsMissing(Boolean(imageUri) && !uri);
    }

    async function load(small: string) {
      const uri = (await ImageCache.cache(filename, small)) ?? (isWanted && (await ImageCache.cache(filename, small)));
      if (!isWanted) return;
      setThumb(uri || null);
      timer = setTimeout(loadFull, FULL_PICTURE_DELAY);
    }

    if (thumbnailUri) void load(thumbnailUri);
    else void loadFull();
    return () => {
      isWanted = false;
      clearTimeout(timer);
    };
  }, [thumbnailUri, imageUri, filename, attempt]);

  return { thumb, full };
}

/** A picture that comes in steps: a placeholder, its blurred small version, and the whole. */
export function ProgressiveImage(props: ProgressiveImageProps) {
  const { defaultSource, tintDefaultSource = false, style, imageStyle, resizeMode, onError, children, ref } = props;
  const { thumb, full } = useVersions(props);
  const [drawn, setDrawn] = useState<string | null>(null);
  const isSmall = !full || full === thumb;
  const layer = { resizeMode, onError, style: [StyleSheet.absoluteFill, imageStyle] };

  function renderDefault() {
    if (!defaultSource) return null;
    if (tintDefaultSource) return <TintedPlaceholder source={defaultSource} />;
    // A file of the device has only its address; bundled pictures know their size and need no cache.
    const isFile = typeof defaultSource === 'object' && defaultSource.width === undefined;
    const Picture = isFile ? CachedImage : Image;
    return <Picture {...layer} source={defaultSource} />;
  }

  return (
    <View ref={ref} style={style}>
      {/* Each step stays until the next one can be seen, so that no gap shows between them. */}
      {drawn && (thumb || full) ? null : renderDefault()}
      {thumb && (isSmall || drawn !== full) ? (
        <CachedImage
          {...layer}
          source={{ uri: thumb }}
          blurRadius={BLUR}
          onLoad={() => setDrawn((before) => before ?? thumb)}
        />
      ) : null}
      {full && !isSmall ? <CachedImage {...layer} source={{ uri: full }} onLoad={() => setDrawn(full)} /> : null}
      {children}
    </View>
  );
}

function TintedPlaceholder({ source }: { source: ImageSource }) {
  const { textHighlighted } = useSelector(getTheme).colors;
  return (
    <View style={styles.middle}>
      <Image
        source={source}
        resizeMode="center"
        tintColor={changeOpacity(textHighlighted, 0.4)}
        style={styles.placeholder}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  middle: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  placeholder: { width: 80, height: 80 },
});
