import { useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { StyleSheet, View } from 'react-native';
import { showsInside } from '../linking';
import type { WebViewProps } from './types';

export type * from './types';

type Frame = Window & { ReactNativeWebView?: { postMessage(text: string): void }; eval?(text: string): unknown };

/** The page inside, where the browser lets us reach it: only on the app's own origin. */
function reach(frame: HTMLIFrameElement | null): Frame | null {
  try {
    const inner: Frame | null = frame?.contentWindow ?? null;
    return inner?.location.origin === location.origin ? inner : null;
  } catch {
    return null;
  }
}

export function WebView(props: WebViewProps) {
  const { source, renderLoading, style, testID, ref } = props;
  const frame = useRef<HTMLIFrameElement>(null);
  const latest = useRef(props);
  const [loaded, setLoaded] = useState(false);
  useLayoutEffect(() => {
    latest.current = props;
  });

  useImperativeHandle(ref, () => ({
    injectJavaScript: (text) => {
      reach(frame.current)?.eval?.(text);
    },
  }));

  function handleLoad() {
    setLoaded(true);
    const inner = reach(frame.current);
    if (inner) {
      const postMessage = (data: string) => {
        // A phone's page runs beside the app: its messages never come in the middle of a call.
        setTimeout(() => latest.current.onMessage?.({ data: String(data) }), 0);
      };
      inner.ReactNativeWebView = { postMessage };
      // The owner may choose the script, and whether to listen, by the new address.
      flushSync(() => latest.current.onNavigationStateChange?.({ url: inner.location.href }));
      if (latest.current.injectedJavaScript) inner.eval?.(latest.current.injectedJavaScript);
    }
    latest.current.onLoadEnd?.({ url: inner?.location.href ?? source.uri });
  }

  const isWeb = /^https?:/i.test(source.uri);
  return (
    <View style={[styles.view, style]} testID={testID}>
      {isWeb ? (
        <iframe
          ref={frame}
          src={source.uri}
          title={source.uri}
          onLoad={handleLoad}
          // A foreign page may not take the app's own place.
          sandbox={showsInside(source.uri) ? undefined : 'allow-scripts allow-same-origin allow-forms allow-popups'}
          // Pages that choose no colours count on dark words on white, also while the app is dark.
          style={{ border: 0, flex: 1, width: '100%', backgroundColor: loaded ? 'white' : undefined }}
        />
      ) : null}
      {isWeb && !loaded && renderLoading ? <View style={StyleSheet.absoluteFill}>{renderLoading()}</View> : null}
    </View>
  );
}

const styles = StyleSheet.create({ view: { flex: 1, overflow: 'hidden' } });
