import type { ComponentType, ReactElement, Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export type WebViewHandle = { injectJavaScript(text: string): void };

export type WebViewProps = {
  /** http and https only. */
  source: { uri: string; headers?: Record<string, string> };
  injectedJavaScript?: string;
  renderLoading?: () => ReactElement;
  /**
   * For pages that no other page may show, as those of most sign-in services: a browser opens them in a window of their
   * own. This is drawn in their place, and `open` brings the window back, or opens it where the browser has not.
   */
  renderBesideWindow?: (open: () => void) => ReactElement;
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
