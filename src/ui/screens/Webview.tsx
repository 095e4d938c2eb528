import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import type { IconImage } from '@/platform/icons/types';
import { WebView } from '@/platform/webView';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { Loading } from '@/ui/placeholders/Loading';
import { useCloseButton } from '@/ui/screens/useCloseButton';
import { useTopBarButtons } from '@/ui/screens/useTopBarButtons';
import { useNavigatorStyles } from '@/ui/theme/theme';

export type WebviewProps = {
  componentId: string;
  /** Only pages of the web are shown. */
  url: string;
  /** For a modal, which has no way back of its own. */
  closeButton?: IconImage;
  disableTopbarButtons?: boolean;
  isFullScreen?: boolean;
};

/** A page of the web within the app. */
export function Webview({ componentId, url, closeButton, disableTopbarButtons, isFullScreen = false }: WebviewProps) {
  const theme = useSelector(getTheme);
  useNavigatorStyles(componentId, theme);
  const left = useCloseButton('close-web', closeButton);
  useTopBarButtons(componentId, { left: disableTopbarButtons ? undefined : closeButton && left });
  return (
    <View style={styles.page}>
      {isFullScreen ? <ThemedStatusBar /> : null}
      <WebView source={{ uri: url }} renderLoading={() => <Loading />} style={styles.page} testID="web-page" />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
