import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { CachedImage } from '@/platform/image';
import { VideoPlayer } from '@/platform/media';
import type { VideoPlayerHandle } from '@/platform/media/types';
import { Text } from '@/platform/text';
import { FileIcon } from '@/share/file-icons';
import type { ShareFile } from '@/share/read-share';
import { colors } from '@/share/theme';
import { Typography } from '@/ui/styles/global-styles';

/** A shared file: how it looks, how large it is and its name. */
export const SharedFileRow = ({ file }: { file: ShareFile }) => (
  <View testID="shared-file" style={styles.row}>
    <View style={styles.preview}>
      <Preview file={file} />
    </View>
    <Text numberOfLines={1} style={styles.name}>
      {file.size} - {file.filename}
    </Text>
  </View>
);

function Preview({ file: { type, fullPath, extension } }: { file: ShareFile }) {
  const video = useRef<VideoPlayerHandle>(null);
  if (type.startsWith('image')) return <CachedImage source={{ uri: fullPath }} style={styles.picture} />;
  if (type.startsWith('video')) {
    return (
      <VideoPlayer
        ref={video}
        source={fullPath}
        muted
        paused
        resizeMode="cover"
        // Its first picture is drawn only when somebody goes there.
        onLoad={() => video.current?.seek(0)}
        style={styles.picture}
      />
    );
  }
  return <FileIcon extension={extension} width={19} height={48} />;
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 48,
    marginHorizontal: 16,
    marginBottom: 8,
    borderWidth: 1,
    borderRadius: 4,
    borderColor: colors.layoutDivider,
    overflow: 'hidden',
  },
  preview: {
    width: 38,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRightWidth: 1,
    borderRightColor: colors.layoutDivider,
  },
  picture: { width: 38, height: 48 },
  name: { ...Typography.Mini, flex: 1, color: colors.textHighlighted, paddingHorizontal: 12 },
});
