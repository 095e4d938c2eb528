import { useEffect, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import type { FileInfo } from '@/client/records';
import { getCopyPath } from '@/entities/files/addresses';
import type { Theme } from '@/entities/preferences/theme';
import { exists } from '@/platform/files';
import { VideoPlayer } from '@/platform/media';
import type { Size } from '@/posts/viewer/pager/movement';
import { Downloader } from '@/posts/viewer/preview/Downloader';
import { VideoPreviewControls } from '@/posts/viewer/preview/VideoPreviewControls';
import { useVideo } from '@/posts/viewer/video/useVideo';

const HIDE_DELAY = 2000;

type VideoPreviewProps = {
  file: FileInfo & { localPath?: string };
  size: Size;
  theme: Theme;
  /** Hides the bars of the screen when the video takes all of it, and brings them back. */
  onFullScreen: (hasBars: boolean) => void;
};

/** A video that plays from the device's own copy, and is fetched first when there is none. */
export function VideoPreview({ file, size, theme, onFullScreen }: VideoPreviewProps) {
  const [path, setPath] = useState(file.localPath);
  const [isFull, setFull] = useState(false);
  const [hasControls, setControls] = useState(true);
  const fill = (next: boolean) => {
    setFull(next);
    onFullScreen(!next);
  };
  const video = useVideo({ onEnd: () => isFull && fill(false) });
  const { isPaused, isSliding } = video;

  useEffect(() => {
    let isWanted = true;
    const copy = getCopyPath(file);
    exists(copy).then(
      (isHere) => isWanted && isHere && setPath(copy),
      () => {},
    );
    return () => {
      isWanted = false;
    };
  }, [file]);

  useEffect(() => {
    if (isPaused) setControls(true);
    if (isPaused || isSliding || !hasControls) return;
    const timer = setTimeout(() => setControls(false), HIDE_DELAY);
    return () => clearTimeout(timer);
  }, [isPaused, isSliding, hasControls]);

  if (!path) return <Downloader file={file} onDownloadSuccess={setPath} />;
  return (
    <View style={size}>
      <Pressable tabIndex={-1} onPress={() => setControls(true)} style={StyleSheet.absoluteFill}>
        <VideoPlayer {...video.playerProps} source={path} style={StyleSheet.absoluteFill} />
      </Pressable>
      {hasControls && (
        <VideoPreviewControls
          name={file.name}
          video={video}
          mainColor={theme.colors.stateInfo}
          onFullScreen={() => fill(!isFull)}
        />
      )}
    </View>
  );
}
