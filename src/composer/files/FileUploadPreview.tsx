import { StyleSheet, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { handleRemoveLastFile } from '@/composer/draft-actions';
import { FileUploadItem } from '@/composer/files/FileUploadItem';
import { forgetPicked } from '@/entities/files/picked';
import { cancel } from '@/shell/files/transfers';
import type { DraftFile, DraftPlace } from '@/store/state';
import { calculateBulletinImageDimensions, getViewPortWidth } from '@/ui/images/image-sizing';
import { readingColumn } from '@/ui/layout/columns';
import { useBackPress } from '@/ui/screens/useBackPress';

export type FileUploadPreviewProps = {
  draft: DraftPlace;
  files: readonly DraftFile[];
  /** The photo of a new bulletin, which has the width of the page. */
  isBulletinHeader?: boolean;
  /** The screen whose back button takes off the last file. */
  screenId: string;
};

const PAGE_MARGIN = 24;

/** The files that will go with what is being written. */
export function FileUploadPreview({ draft, files, isBulletinHeader = false, screenId }: FileUploadPreviewProps) {
  const dispatch = useDispatch();
  const [first, ...others] = files;
  const pageWidth = Math.min(getViewPortWidth(false, true), readingColumn.maxWidth);
  const size =
    isBulletinHeader && first && !others.length
      ? calculateBulletinImageDimensions(first.height, first.width, pageWidth - 2 * PAGE_MARGIN)
      : undefined;
  useBackPress(screenId, files.length > 0, () => {
    cancel(files.at(-1)?.clientId ?? '');
    dispatch(handleRemoveLastFile(draft));
    void forgetPicked(files.slice(-1));
  });
  return (
    <View style={[styles.row, isBulletinHeader && styles.header]}>
      {files.map((file) => (
        <FileUploadItem key={file.clientId} draft={draft} file={file} size={size} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 8, padding: 8 },
  header: { ...readingColumn, paddingHorizontal: PAGE_MARGIN },
});
