import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { handleRemoveFile, handleRemoveLastFile } from '@/composer/draft-actions';
import { useBackPress } from '@/composer/useBackPress';
import { getTheme } from '@/entities/preferences/selectors';
import { isImage } from '@/shell/views/files';
import type { DraftFile, DraftPlace } from '@/store/state';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { FileAttachmentIcon } from '@/ui/images/FileAttachmentIcon';
import { FileAttachmentImage } from '@/ui/images/FileAttachmentImage';
import { Touchable } from '@/ui/touch/Touchable';

export type FileUploadPreviewProps = {
  draft: DraftPlace;
  files: readonly DraftFile[];
  /** The photo of a new bulletin, which has the width of the page. */
  isBulletinHeader?: boolean;
  /** The screen whose back button takes off the last file. */
  screenId: string;
};

const LARGEST_TILE = 96;

/** The files that will go with what is being written. */
export function FileUploadPreview({ draft, files, screenId }: FileUploadPreviewProps) {
  const dispatch = useDispatch();
  useBackPress(screenId, files.length > 0, () => void dispatch(handleRemoveLastFile(draft)));
  return (
    <View style={styles.row}>
      {files.map((file) => (
        <FileUploadItem
          key={file.clientId}
          file={file}
          onRemove={() => dispatch(handleRemoveFile(draft, file.clientId))}
        />
      ))}
    </View>
  );
}

function FileUploadItem({ file, onRemove }: { file: DraftFile; onRemove: () => void }) {
  const theme = useSelector(getTheme);
  return (
    <View testID="draft-file" style={[styles.tile, { backgroundColor: theme.colors.layoutDivider }]}>
      {isImage(file) ? (
        <FileAttachmentImage file={file} />
      ) : (
        <View style={styles.icon}>
          <FileAttachmentIcon file={file} theme={theme} />
        </View>
      )}
      <Touchable testID="draft-file-remove" onPress={onRemove} style={styles.remove}>
        <View style={styles.disc}>
          <AmbrellIcon name="stop-delete-circle-filled" size={24} color={theme.colors.overlay} />
        </View>
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 8, padding: 8 },
  tile: { flex: 1, maxWidth: LARGEST_TILE, aspectRatio: 1, borderRadius: 8, overflow: 'hidden' },
  icon: { alignItems: 'center', margin: 16 },
  remove: { position: 'absolute', top: 4, right: 4, width: 32, height: 32, alignItems: 'center' },
  disc: { width: 24, height: 24, borderRadius: 12, backgroundColor: 'white' },
});
