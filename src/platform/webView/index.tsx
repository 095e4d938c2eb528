import { useImperativeHandle, useRef } from 'react';
import { WebView as NativeWebView } from 'react-native-webview';
import type { WebViewProps } from './types';

export type * from './types';

const WEB_ONLY = ['http://*', 'https://*'];

export function WebView(props: WebViewProps) {
  const { source, renderLoading, onNavigationStateChange, onLoadEnd, onMessage, ref, ...rest } = props;
  const view = useRef<NativeWebView>(null);
  useImperativeHandle(ref, () => ({
    injectJavaScript: (text) => view.current?.injectJavaScript(text),
  }));
  return (
    <NativeWebView
      {...rest}
      ref={view}
      source={/^https?:/i.test(source.uri) ? source : undefined}
      originWhitelist={WEB_ONLY}
      sharedCookiesEnabled
      startInLoadingState={renderLoading !== undefined}
      renderLoading={renderLoading}
      onNavigationStateChange={({ url }) => onNavigationStateChange?.({ url })}
      onLoadEnd={({ nativeEvent }) => onLoadEnd?.({ url: nativeEvent.url })}
      onMessage={({ nativeEvent }) => onMessage?.({ data: nativeEvent.data })}
    />
  );
}
