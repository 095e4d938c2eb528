import { Image } from 'expo-image';
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { toFileUrl } from '../files/paths';
import { sessionHeaders, withoutSession } from '../http/session';
import { useAttempt } from './retry';
import { FITS, splitStyle } from './style';
import type { CachedImageProps, ImageSource } from './types';

export { retryPictures, useAttempt } from './retry';
export type * from './types';

function withSession(source: ImageSource | null | undefined): ImageSource | null {
  if (typeof source !== 'object' || !source?.uri) return source ?? null;
  const headers = { ...sessionHeaders(source.uri), ...withoutSession(source.uri, source.headers ?? {}) };
  return { ...source, uri: source.uri.startsWith('/') ? toFileUrl(source.uri) : source.uri, headers };
}

export function CachedImage(props: CachedImageProps) {
  const { source, onLoad, onError, blurRadius, placeholder, children, testID, accessibilityLabel, ref } = props;
  const { view, resizeMode, tintColor } = splitStyle(props);
  // By address: callers make a new source object at each redraw.
  const sourceKey = typeof source === 'object' ? source?.uri : source;
  const reported = useRef<string | number | undefined>(undefined);
  const [failed, setFailed] = useState<string | number>();
  const attempt = useAttempt(failed !== undefined && failed === sourceKey);
  const size = typeof source === 'object' && source ? { width: source.width, height: source.height } : null;
  return (
    <View
      ref={ref}
      testID={testID}
      accessibilityLabel={accessibilityLabel}
      accessibilityRole={accessibilityLabel ? 'image' : undefined}
      style={[styles.frame, size, view]}
    >
      <Image
        key={attempt}
        source={withSession(source)}
        placeholder={placeholder}
        contentFit={FITS[resizeMode ?? 'cover']}
        placeholderContentFit={FITS[resizeMode ?? 'cover']}
        blurRadius={blurRadius}
        tintColor={tintColor}
        onLoad={({ source: loaded }) => {
          setFailed(undefined);
          onLoad?.({ width: loaded.width, height: loaded.height });
        }}
        onError={({ error }) => {
          setFailed(sourceKey);
          if (reported.current === sourceKey) return;
          reported.current = sourceKey;
          onError?.(error);
        }}
        style={StyleSheet.absoluteFill}
      />
      {children}
    </View>
  );
}

export async function getSize(uri: string): Promise<{ width: number; height: number }> {
  const { width, height, scale } = await Image.loadAsync({ uri, headers: sessionHeaders(uri) });
  return { width: width * scale, height: height * scale };
}

/** The phone has them all. */
export const fetchEarly = (picture: number): number => picture;

const styles = StyleSheet.create({ frame: { overflow: 'hidden' } });
