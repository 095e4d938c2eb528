import { useImperativeHandle, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { WebView as NativeWebView } from 'react-native-webview';
import type { WebViewProps } from './types';

export type * from './types';

const WEB_ONLY = ['http://*', 'https://*'];

export function WebView(props: WebViewProps) {
  const { source, injectedJavaScript, renderLoading, onNavigationStateChange, onLoadEnd, onMessage, ref } = props;
  const view = useRef<NativeWebView>(null);
  useImperativeHandle(ref, () => ({
    injectJavaScript: (text) => view.current?.injectJavaScript(text),
  }));
  return (
    <NativeWebView
      ref={view}
      injectedJavaScript={injectedJavaScript}
      style={props.style}
      testID={props.testID}
      source={/^https?:/i.test(source.uri) ? source : undefined}
      originWhitelist={WEB_ONLY}
      sharedCookiesEnabled
      startInLoadingState={renderLoading !== undefined}
      // Beside the page it would take half of its room.
      renderLoading={renderLoading && (() => <View style={StyleSheet.absoluteFill}>{renderLoading()}</View>)}
      onNavigationStateChange={({ url }) => onNavigationStateChange?.({ url })}
      onLoadEnd={({ nativeEvent }) => onLoadEnd?.({ url: nativeEvent.url })}
      onMessage={({ nativeEvent }) => onMessage?.({ data: nativeEvent.data })}
    />
  );
}
