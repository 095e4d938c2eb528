import { useEffect, useState } from 'react';
import { Animated, StyleSheet, useWindowDimensions, View } from 'react-native';
import type { FileInfo } from '@/client/records';
import { useIntl } from '@/i18n/IntlProvider';
import { Glyph } from '@/platform/icons';
import { Text } from '@/platform/text';
import { ProgressRing } from '@/platform/widgets/ProgressRing';
import { showDownloadFailedAlert } from '@/posts/files/alerts';
import { cancel, download, getPart, isCancelled } from '@/shell/files/transfers';
import { useTransfer } from '@/shell/files/useTransfer';
import { FormattedText } from '@/ui/FormattedText';
import { inBrowser } from '@/ui/touch/environment';
import { Touchable } from '@/ui/touch/Touchable';

type DownloaderProps = { file: FileInfo; onDownloadSuccess: (path: string) => void };

/** Offers to fetch a file that can only be shown from the device, and tells how far it is. */
export function Downloader({ file, onDownloadSuccess }: DownloaderProps) {
  const intl = useIntl();
  const { height } = useWindowDimensions();
  const transfer = useTransfer(file.id);
  const percent = transfer?.status === 'running' ? Math.round(getPart(transfer, file.size) * 100) : null;

  const [distance] = useState(() => new Animated.Value(height / 2));
  useEffect(() => {
    Animated.spring(distance, { toValue: 0, tension: 8, friction: 5, useNativeDriver: !inBrowser }).start();
  }, [distance]);
  useEffect(() => () => cancel(file.id), [file.id]);

  async function startDownload(): Promise<void> {
    try {
      onDownloadSuccess(await download(file));
    } catch (error) {
      if (!isCancelled(error)) showDownloadFailedAlert(intl);
    }
  }

  return (
    <Animated.View style={[styles.panel, { transform: [{ translateY: distance }] }]}>
      <ProgressRing size={120} width={4} fill={percent ?? 0} color="white" trackColor="rgba(255, 255, 255, 0.5)">
        {percent === null ? (
          <Touchable testID="download" onPress={startDownload} style={styles.start}>
            <Glyph family="ion" name="md-download" size={48} color="white" />
            <FormattedText id="file_attachment.download" style={styles.small} />
          </Touchable>
        ) : (
          <View style={styles.start}>
            <Text style={styles.percent}>{`${percent}%`}</Text>
            <Touchable onPress={() => cancel(file.id)} style={styles.cancel}>
              <FormattedText id="channel_modal.cancel" style={styles.small} />
            </Touchable>
          </View>
        )}
      </ProgressRing>
      <View style={styles.status}>
        {percent ? <FormattedText id="mobile.downloader.downloading" style={styles.statusText} /> : null}
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  panel: {
    width: 236,
    height: 220,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    backgroundColor: 'rgba(0, 0, 0, 0.8)',
  },
  start: { alignItems: 'center', gap: 5 },
  small: { color: 'white', fontSize: 12 },
  percent: { color: 'white', fontSize: 18 },
  cancel: { width: 60, height: 30, alignItems: 'center', justifyContent: 'center' },
  status: { height: 30, justifyContent: 'flex-end' },
  statusText: { color: 'white', fontSize: 16, fontWeight: '500' },
});
