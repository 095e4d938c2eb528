import { StyleSheet, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { handleRemoveLastFile } from '@/composer/draft-actions';
import { FileUploadItem } from '@/composer/files/FileUploadItem';
import { useBackPress } from '@/composer/useBackPress';
import { cancel } from '@/shell/files/transfers';
import type { DraftFile, DraftPlace } from '@/store/state';

export type FileUploadPreviewProps = {
  draft: DraftPlace;
  files: readonly DraftFile[];
  /** The photo of a new bulletin, which has the width of the page. */
  isBulletinHeader?: boolean;
  /** The screen whose back button takes off the last file. */
  screenId: string;
};

/** The files that will go with what is being written. */
export function FileUploadPreview({ draft, files, screenId }: FileUploadPreviewProps) {
  const dispatch = useDispatch();
  useBackPress(screenId, files.length > 0, () => {
    cancel(files.at(-1)?.clientId ?? '');
    dispatch(handleRemoveLastFile(draft));
  });
  return (
    <View style={styles.row}>
      {files.map((file) => (
        <FileUploadItem key={file.clientId} draft={draft} file={file} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: 'row', gap: 8, padding: 8 } });
