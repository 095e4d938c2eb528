import { Asset } from 'expo-asset';
import { Image, StyleSheet } from 'react-native';
import { FITS } from './style';
import type { CachedImageProps, ImageSource } from './types';

type PictureProps = Pick<CachedImageProps, 'resizeMode' | 'blurRadius' | 'tintColor' | 'onLoad' | 'onError'> & {
  /** One that the browser can show as it is. */
  source: ImageSource;
};

/**
 * Fills its frame. The toolkit's own picture asks the browser for each file several times and measures itself, which
 * holds up a list of people.
 */
export function Picture({ source, resizeMode = 'cover', blurRadius, tintColor, onLoad, onError }: PictureProps) {
  if (tintColor) {
    return (
      <Image
        source={source}
        resizeMode={resizeMode}
        tintColor={tintColor}
        onError={({ nativeEvent }) => onError?.(nativeEvent.error)}
        style={StyleSheet.absoluteFill}
      />
    );
  }
  return (
    <img
      src={typeof source === 'number' ? Asset.fromModule(source).uri : source.uri}
      alt=""
      draggable={false}
      onLoad={({ currentTarget }) =>
        onLoad?.({ width: currentTarget.naturalWidth, height: currentTarget.naturalHeight })
      }
      onError={() => onError?.(new Error('The picture cannot be shown.'))}
      style={{ ...fill, objectFit: FITS[resizeMode], filter: blurRadius ? `blur(${blurRadius}px)` : undefined }}
    />
  );
}

const fill = { position: 'absolute', top: 0, left: 0, width: '100%', height: '100%' } as const;
