import type { ComponentType, ReactElement, Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export type WebViewHandle = { injectJavaScript(text: string): void };

export type WebViewProps = {
  /** http and https only. */
  source: { uri: string; headers?: Record<string, string> };
  injectedJavaScript?: string;
  renderLoading?: () => ReactElement;
  onNavigationStateChange?: (event: { url: string }) => void;
  onLoadEnd?: (event: { url: string }) => void;
  /** What the page gives to `window.ReactNativeWebView.postMessage`. */
  onMessage?: (event: { data: string }) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  ref?: Ref<WebViewHandle>;
};

export interface WebViewModule {
  readonly WebView: ComponentType<WebViewProps>;
}
