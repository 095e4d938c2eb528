import { Asset } from 'expo-asset';
import { useEffect, useRef, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { isPlain, keyOf, readyUrl, release, take } from './cache.web';
import { Picture } from './Picture.web';
import { useAttempt } from './retry';
import { splitStyle } from './style';
import type { CachedImageProps, ImageSource } from './types';

export { retryPictures, useAttempt } from './retry';
export type * from './types';

type Shown = { key: string; url: string | null };
type Failed = { sourceKey: string | number; attempt: number };

/** The address that the browser can show, or null while it is fetched and after a failure. */
function useUrl(
  source: ImageSource | null | undefined,
  attempt: number,
  onFailure: (error: unknown) => void,
): string | null {
  const remote = typeof source === 'object' ? source : null;
  const uri = remote?.uri ?? '';
  const headerText = remote?.headers ? JSON.stringify(remote.headers) : '';
  const headers: Record<string, string> | undefined = headerText ? JSON.parse(headerText) : undefined;
  const key = keyOf(uri, headers);
  const plain = !uri || isPlain(uri, headers);
  const [shown, setShown] = useState<Shown>({ key: '', url: null });
  const fail = useRef(onFailure);
  useEffect(() => {
    fail.current = onFailure;
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt asks anew
  useEffect(() => {
    if (plain) return;
    const own: Record<string, string> | undefined = headerText ? JSON.parse(headerText) : undefined;
    let left = false;
    take(uri, own).then(
      (url) => {
        if (!left) setShown({ key, url });
      },
      (error) => {
        if (!left) fail.current(error);
      },
    );
    return () => {
      left = true;
      release(uri, own);
    };
  }, [plain, uri, headerText, key, attempt]);

  if (plain) return uri || null;
  return shown.key === key ? shown.url : readyUrl(key);
}

export function CachedImage(props: CachedImageProps) {
  const { source, onLoad, onError, blurRadius, placeholder, children, testID, accessibilityLabel, ref } = props;
  const { view, resizeMode, tintColor } = splitStyle(props);
  const [failed, setFailed] = useState<Failed | null>(null);
  const [drawnUrl, setDrawnUrl] = useState<string | null>(null);
  const sourceKey = typeof source === 'object' && source ? (source.uri ?? '') : (source ?? '');
  const isMissing = failed?.sourceKey === sourceKey;
  const attempt = useAttempt(isMissing);
  const hasFailed = isMissing && failed.attempt === attempt;

  function handleFailure(error: unknown) {
    if (hasFailed || !source) return;
    setFailed({ sourceKey, attempt });
    if (!isMissing) onError?.(error);
  }

  const url = useUrl(source, attempt, handleFailure);
  const size = typeof source === 'object' && source ? { width: source.width, height: source.height } : null;
  const picture = typeof source === 'number' ? source : url ? { uri: url } : null;

  return (
    <View
      ref={ref}
      testID={testID}
      accessibilityLabel={accessibilityLabel}
      accessibilityRole={accessibilityLabel ? 'image' : undefined}
      style={[styles.frame, size, view]}
    >
      {placeholder !== undefined && (hasFailed || picture === null || (url !== null && drawnUrl !== url)) ? (
        <Picture source={placeholder} resizeMode={resizeMode} />
      ) : null}
      {picture !== null && !hasFailed ? (
        <Picture
          source={picture}
          resizeMode={resizeMode}
          blurRadius={blurRadius}
          tintColor={tintColor}
          onLoad={(size) => {
            setDrawnUrl(url);
            setFailed(null);
            onLoad?.(size);
          }}
          onError={handleFailure}
        />
      ) : null}
      {children}
    </View>
  );
}

export async function getSize(uri: string): Promise<{ width: number; height: number }> {
  const plain = isPlain(uri);
  const url = plain ? uri : await take(uri);
  try {
    return await new Promise((resolve, reject) => {
      Image.getSize(url, (width, height) => resolve({ width, height }), reject);
    });
  } finally {
    if (!plain) release(uri);
  }
}

// Held on to, so that the browser keeps them.
const early: HTMLImageElement[] = [];

export function fetchEarly(picture: number): number {
  const { uri } = Asset.fromModule(picture);
  if (uri) {
    const element = new window.Image();
    element.src = uri;
    early.push(element);
  }
  return picture;
}

const styles = StyleSheet.create({ frame: { overflow: 'hidden' } });
