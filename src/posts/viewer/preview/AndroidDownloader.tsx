import { StyleSheet, View } from 'react-native';
import { useOneTask } from '@/common/useOneTask';
import { useIntl } from '@/i18n/IntlProvider';
import { toast } from '@/platform/alert';
import { PlatformError } from '@/platform/common';
import { saveToDownloads } from '@/platform/files';
import { requestPermission } from '@/platform/pickers';
import { askToOpen } from '@/posts/files/alerts';
import { isFileInfo } from '@/posts/files/gallery-files';
import { download } from '@/shell/files/transfers';
import { FormattedText } from '@/ui/FormattedText';
import type { CaptionedFile } from '@/ui/images/preview-image';
import { Touchable } from '@/ui/touch/Touchable';

type AndroidDownloaderProps = {
  file: CaptionedFile;
  /** Where the bar above it ends. */
  top: number;
  /** The download has begun, or there will be none. */
  onDone: () => void;
};

/** Saves the picture that shows among the person's own files. */
export function AndroidDownloader({ file, top, onDone }: AndroidDownloaderProps) {
  const { formatMessage } = useIntl();
  const [isRunning, run] = useOneTask();

  async function handleDownload(): Promise<void> {
    const reason = formatMessage({ id: 'mobile.downloader.android_permission' });
    const isAllowed = (await requestPermission('writeStorage', reason)) === 'granted';
    onDone();
    if (!isAllowed) return;
    toast(formatMessage({ id: 'mobile.downloader.android_started' }));
    try {
      const { data, source, caption } = file;
      const from = data.localPath || (isFileInfo(data) ? await download(data) : source.uri);
      await saveToDownloads({
        from,
        name: caption,
        mimeType: data.mime_type,
        onHeldBack: (open) => askToOpen({ formatMessage }, caption, open),
      });
      toast(formatMessage({ id: 'mobile.downloader.android_complete' }));
    } catch (error) {
      const hasChangedMind = error instanceof PlatformError && error.cancelled;
      if (!hasChangedMind) toast(formatMessage({ id: 'mobile.downloader.android_failed' }));
    }
  }

  return (
    <View style={[styles.panel, { top }]}>
      <Touchable testID="download" disabled={isRunning} onPress={() => run(handleDownload)} style={styles.option}>
        <FormattedText id="file_attachment.download" style={styles.label} />
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { position: 'absolute', right: 5, width: 150, height: 39, backgroundColor: '#575757' },
  option: { flex: 1, justifyContent: 'center', paddingLeft: 15 },
  label: { color: 'white', fontSize: 15 },
});
