import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { preventDoubleTap } from '@/common/timing';
import { handleRemoveFile, retryFileUpload } from '@/composer/draft-actions';
import { isImage } from '@/entities/files/kinds';
import { forgetPicked } from '@/entities/files/picked';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { ProgressRing } from '@/platform/widgets/ProgressRing';
import { cancel, upload } from '@/shell/files/transfers';
import { useTransfer } from '@/shell/files/useTransfer';
import type { DraftFile, DraftPlace } from '@/store/state';
import { FormattedText } from '@/ui/FormattedText';
import { HeardNews } from '@/ui/HeardNews';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { RetrySign } from '@/ui/icons/RetrySign';
import { FileAttachmentIcon } from '@/ui/images/FileAttachmentIcon';
import { FileAttachmentImage } from '@/ui/images/FileAttachmentImage';
import type { MaybeSize } from '@/ui/images/image-sizing';
import { Touchable } from '@/ui/touch/Touchable';

export type FileUploadItemProps = {
  draft: DraftPlace;
  file: DraftFile;
  /** How large a picture shows that is no small tile. */
  size?: MaybeSize;
};

/** Where a file has gone, the next one lies at once: the second of two quick taps must not take that too. */
const removeOnce = preventDoubleTap((remove: () => void) => remove());

/** A file of a draft: on its way to the server, there, or to be sent again. */
export function FileUploadItem({ draft, file, size }: FileUploadItemProps) {
  const { clientId, loading, failed } = file;
  const dispatch = useDispatch();
  const intl = useIntl();
  const theme = useSelector(getTheme);

  // Also when the app was ended during the upload. Other views of the draft and later ones join it.
  useEffect(() => {
    // How it went stands in the draft.
    if (loading && !failed) upload(file, draft).catch(() => {});
  }, [loading, failed, file, draft]);

  function remove(): void {
    cancel(clientId);
    dispatch(handleRemoveFile(draft, clientId));
    void forgetPicked([file]);
  }

  return (
    <View
      testID="draft-file"
      style={[styles.tile, size?.width ? size : styles.small, { backgroundColor: theme.colors.layoutDivider }]}
    >
      {isImage(file) ? (
        <FileAttachmentImage file={file} isSingleImage={size !== undefined} imageDimensions={size} />
      ) : (
        <View style={styles.icon}>
          <FileAttachmentIcon file={file} theme={theme} />
        </View>
      )}
      <HeardNews>{failed && <FormattedText id="mobile.post_textbox.uploadFailedTitle" />}</HeardNews>
      {loading && !failed && <Progress clientId={clientId} veil={theme.colors.overlay} />}
      {failed && (
        <Touchable
          testID="draft-file-retry"
          accessibilityLabel={intl.formatMessage({ id: 'mobile.post.failed_retry' })}
          onPress={() => dispatch(retryFileUpload(draft, file))}
          style={[styles.veil, styles.failed, !size?.width && styles.low]}
        >
          <RetrySign size={25} color="white" />
        </Touchable>
      )}
      <Touchable
        testID="draft-file-remove"
        accessibilityLabel={`${intl.formatMessage({ id: 'channel_members_modal.remove' })} ${file.name}`}
        onPress={() => removeOnce(remove)}
        style={styles.remove}
      >
        <View style={styles.disc}>
          <AmbrellIcon name="stop-delete-circle-filled" size={24} color={theme.colors.overlay} />
        </View>
      </Touchable>
    </View>
  );
}

function Progress({ clientId, veil }: { clientId: string; veil: string }) {
  const { done = 0, total = 0 } = useTransfer(clientId) ?? {};
  const percentage = total ? Math.floor((done / total) * 100) : 0;
  return (
    <View style={[styles.veil, { backgroundColor: veil }]}>
      <ProgressRing size={48} width={2} fill={percentage} color="white" trackColor="rgba(255, 255, 255, 0.5)">
        <Text style={styles.percentage}>{percentage}%</Text>
      </ProgressRing>
    </View>
  );
}

const LARGEST_TILE = 96;

const styles = StyleSheet.create({
  tile: { borderRadius: 8, overflow: 'hidden' },
  small: { flex: 1, maxWidth: LARGEST_TILE, aspectRatio: 1 },
  icon: { alignItems: 'center', margin: 16 },
  veil: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  failed: { backgroundColor: 'rgba(0, 0, 0, 0.8)' },
  // In the middle of a narrow tile a finger meets the button that removes the file.
  low: { alignItems: 'flex-start', justifyContent: 'flex-end', padding: 2 },
  percentage: { color: 'white', fontSize: 11, fontWeight: 'bold' },
  remove: { position: 'absolute', top: 4, right: 4, width: 32, height: 32, alignItems: 'center' },
  disc: { width: 24, height: 24, borderRadius: 12, backgroundColor: 'white' },
});
