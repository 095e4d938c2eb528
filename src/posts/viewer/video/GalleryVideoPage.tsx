import { useEffect, useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native';
import { Client4 } from '@/client/client4';
import { useSteady } from '@/common/useSteady';
import { getCopyPath } from '@/entities/files/addresses';
import { exists } from '@/platform/files';
import { VideoPlayer } from '@/platform/media';
import type { GalleryFile } from '@/posts/files/gallery-files';
import type { Size } from '@/posts/viewer/pager/movement';
import { useVideo } from '@/posts/viewer/video/useVideo';
import { VideoControls } from '@/posts/viewer/video/VideoControls';

/** The controls leave so long after the last touch while the video plays. */
const HIDE_DELAY = 1000;

type GalleryVideoPageProps = {
  file: GalleryFile;
  size: Size;
  /** They come and go together with the bars. */
  hasControls: boolean;
  showHideHeaderFooter: (isVisible: boolean) => void;
};

/** A video from the device's own copy, or else from the server. It is there only while its page shows. */
export function GalleryVideoPage({ file, size, hasControls, showHideHeaderFooter }: GalleryVideoPageProps) {
  const [source, setSource] = useState(file.localPath);
  const video = useVideo({ rewinds: true });
  const { isPaused, isSliding, isLoading } = video;
  /** Counts what keeps the controls a little longer. */
  const [touches, setTouches] = useState(0);

  useEffect(() => {
    if (source) return;
    let isWanted = true;
    const path = getCopyPath(file);
    const choose = (isHere: boolean) => isWanted && setSource(isHere ? path : Client4.getFileUrl(file.id, Date.now()));
    exists(path).then(choose, () => choose(false));
    return () => {
      isWanted = false;
    };
  }, [source, file]);

  const show = useSteady(showHideHeaderFooter);
  useEffect(() => {
    // A video that stands still always shows how to start it.
    if (isPaused) show(true);
  }, [isPaused, show]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each touch begins the time anew
  useEffect(() => {
    if (isPaused || isSliding || !hasControls) return;
    const timer = setTimeout(() => show(false), HIDE_DELAY);
    return () => clearTimeout(timer);
  }, [isPaused, isSliding, hasControls, touches, show]);

  if (!source) return null;
  return (
    <View style={size}>
      <Pressable
        testID="video"
        tabIndex={-1}
        onPress={() => {
          setTouches(touches + 1);
          showHideHeaderFooter(true);
        }}
        style={StyleSheet.absoluteFill}
      >
        <VideoPlayer {...video.playerProps} source={source} style={StyleSheet.absoluteFill} />
      </Pressable>
      {!isPaused && isLoading && <ActivityIndicator size="large" color="#fff" style={styles.waiting} />}
      <VideoControls name={file.name} isShown={hasControls} video={video} />
    </View>
  );
}

const styles = StyleSheet.create({ waiting: { ...StyleSheet.absoluteFill, pointerEvents: 'none' } });
