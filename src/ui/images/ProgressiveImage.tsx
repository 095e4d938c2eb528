import { type ReactNode, type Ref, useEffect, useState } from 'react';
import { type ImageStyle, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { CachedImage, type CachedImageProps, type ImageSource } from '@/platform/image';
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

  useEffect(() => {
    let isWanted = true;
    let timer: ReturnType<typeof setTimeout> | undefined;

    async function loadFull() {
      const uri = imageUri ? await ImageCache.cache(filename, imageUri) : null;
      if (isWanted) setFull(uri);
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
  }, [thumbnailUri, imageUri, filename]);

  return { thumb, full };
}

/** A picture that comes in steps: a placeholder, its blurred small version, and the whole. */
export function ProgressiveImage(props: ProgressiveImageProps) {
  const { defaultSource, tintDefaultSource, style, imageStyle, resizeMode, onError, children, ref } = props;
  const { colors } = useSelector(getTheme);
  const { thumb, full } = useVersions(props);
  const layer = { resizeMode, onError, children, style: [StyleSheet.absoluteFill, imageStyle] };

  function renderLayer() {
    if (full && full !== thumb) return <CachedImage key="full" {...layer} source={{ uri: full }} />;
    if (thumb) return <CachedImage key="thumb" {...layer} source={{ uri: thumb }} blurRadius={BLUR} />;
    if (!defaultSource) return children;
    if (!tintDefaultSource) return <CachedImage key="default" {...layer} source={defaultSource} />;
    return (
      <View style={[StyleSheet.absoluteFill, styles.middle]}>
        <CachedImage
          source={defaultSource}
          resizeMode="center"
          tintColor={changeOpacity(colors.textHighlighted, 0.4)}
          style={styles.placeholder}
        />
        {children}
      </View>
    );
  }

  return (
    <View ref={ref} style={style}>
      {renderLayer()}
    </View>
  );
}

const styles = StyleSheet.create({
  middle: { alignItems: 'center', justifyContent: 'center' },
  placeholder: { width: 80, height: 80 },
});
