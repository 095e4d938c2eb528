import { type RefObject, useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { StyleSheet, View } from 'react-native';
import { showsInside } from '../linking';
import type { WebViewProps } from './types';

export type * from './types';

type Frame = Window & { ReactNativeWebView?: { postMessage(text: string): void }; eval?(text: string): unknown };

/** The page, where the browser lets us reach it: only on the app's own origin. */
function reach(page: Frame | null | undefined): Frame | null {
  try {
    return page?.location.origin === location.origin ? page : null;
  } catch {
    return null;
  }
}

/** A page can forbid scripts that are not its own. It works without them. */
function run(page: Frame | null, text: string): void {
  try {
    page?.eval?.(text);
  } catch (error) {
    console.warn('The page took no script', error);
  }
}

/** The newest props, and the handle that their owner has on the page. */
function useOwner(props: WebViewProps, getPage: () => Frame | null | undefined): RefObject<WebViewProps> {
  const latest = useRef(props);
  useLayoutEffect(() => {
    latest.current = props;
  });
  useImperativeHandle(props.ref, () => ({
    injectJavaScript: (text) => run(reach(getPage()), text),
  }));
  return latest;
}

/** Tells the owner of a page that has loaded, and lets the two speak to each other. */
function introduce(inner: Frame, owner: RefObject<WebViewProps>): void {
  const postMessage = (data: string) => {
    // A phone's page runs beside the app: its messages never come in the middle of a call.
    setTimeout(() => owner.current.onMessage?.({ data: String(data) }), 0);
  };
  inner.ReactNativeWebView = { postMessage };
  // The owner may choose the script, and whether to listen, by the new address.
  flushSync(() => owner.current.onNavigationStateChange?.({ url: inner.location.href }));
  if (owner.current.injectedJavaScript) run(inner, owner.current.injectedJavaScript);
}

const isWeb = (address: string): boolean => /^https?:/i.test(address);

export function WebView(props: WebViewProps) {
  return props.renderBesideWindow ? <OwnWindow {...props} /> : <InnerPage {...props} />;
}

const WINDOW_SIZE = 'popup,width=480,height=720';
const CHECK_TIME = 200;

function OwnWindow(props: WebViewProps) {
  const { source, renderBesideWindow, style, testID } = props;
  const page = useRef<Frame>(null);
  const owner = useOwner(props, () => page.current);

  const open = () => {
    if (page.current && !page.current.closed) {
      page.current.focus();
      return;
    }
    const opened = isWeb(source.uri) ? window.open('', '_blank', WINDOW_SIZE) : null;
    page.current = opened;
    if (!opened) return;
    // A foreign page may not take the app's own place.
    opened.opener = null;
    opened.location.href = source.uri;
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: one window for as long as this is shown
  useEffect(() => {
    open();
    let told: Document | null = null;
    const timer = setInterval(() => {
      const inner = reach(page.current);
      if (!inner || inner.document === told || inner.document.readyState !== 'complete') return;
      told = inner.document;
      introduce(inner, owner);
      owner.current.onLoadEnd?.({ url: inner.location.href });
    }, CHECK_TIME);
    return () => {
      clearInterval(timer);
      page.current?.close();
    };
  }, []);

  return (
    <View style={[styles.view, style]} testID={testID}>
      {renderBesideWindow?.(open)}
    </View>
  );
}

function InnerPage(props: WebViewProps) {
  const { source, renderLoading, style, testID } = props;
  const frame = useRef<HTMLIFrameElement>(null);
  const owner = useOwner(props, () => frame.current?.contentWindow);
  const [loaded, setLoaded] = useState(false);

  function handleLoad() {
    setLoaded(true);
    const inner = reach(frame.current?.contentWindow);
    if (inner) introduce(inner, owner);
    owner.current.onLoadEnd?.({ url: inner?.location.href ?? source.uri });
  }

  const hasPage = isWeb(source.uri);
  return (
    <View style={[styles.view, style]} testID={testID}>
      {hasPage ? (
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
      {hasPage && !loaded && renderLoading ? <View style={StyleSheet.absoluteFill}>{renderLoading()}</View> : null}
    </View>
  );
}

const styles = StyleSheet.create({ view: { flex: 1, overflow: 'hidden' } });
