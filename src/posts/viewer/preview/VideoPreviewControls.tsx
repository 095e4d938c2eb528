import { ActivityIndicator, Image, StyleSheet, View } from 'react-native';
import { Text } from '@/platform/text';
import { Slider } from '@/platform/widgets/Slider';
import type { useVideo } from '@/posts/viewer/video/useVideo';
import { humanizeVideoDuration } from '@/posts/viewer/video/video-time';
import { Touchable } from '@/ui/touch/Touchable';

const PLAY = require('../../../../assets/images/player/play.png');
const PAUSE = require('../../../../assets/images/player/pause.png');
const REPLAY = require('../../../../assets/images/player/replay.png');
const FULL_SCREEN = require('../../../../assets/images/player/full-screen.png');

type VideoPreviewControlsProps = {
  name: string;
  video: ReturnType<typeof useVideo>;
  mainColor: string;
  onFullScreen: () => void;
};

export function VideoPreviewControls({ name, video, mainColor, onFullScreen }: VideoPreviewControlsProps) {
  const { isPaused, isEnded, isLoading, current, duration, press, slide, seek } = video;
  return (
    <View style={styles.layer}>
      <View style={styles.middle}>
        {isLoading ? (
          <ActivityIndicator size="large" color="#fff" />
        ) : (
          <Touchable
            testID="video-play"
            accessibilityLabel={name}
            aria-pressed={!isPaused}
            onPress={press}
            style={[styles.button, { backgroundColor: mainColor }]}
          >
            <Image source={isEnded ? REPLAY : isPaused ? PLAY : PAUSE} style={styles.picture} />
          </Touchable>
        )}
      </View>
      <View style={styles.bottom}>
        <View style={styles.progress}>
          <View style={styles.times}>
            <Text style={styles.time}>{humanizeVideoDuration(current)}</Text>
            <Text style={styles.time}>{humanizeVideoDuration(duration)}</Text>
          </View>
          <Slider
            accessibilityLabel={name}
            value={Math.floor(current)}
            maximum={Math.floor(duration)}
            onSlidingStart={slide}
            onValueChange={slide}
            onSlidingComplete={seek}
            trackHeight={5}
            filledColor={mainColor}
            thumbStyle={{ borderWidth: 3, borderColor: mainColor }}
          />
        </View>
        <Touchable testID="video-full-screen" onPress={onFullScreen}>
          <Image source={FULL_SCREEN} />
        </Touchable>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: {
    position: 'absolute',
    top: 13,
    bottom: 13,
    left: 20,
    right: 20,
    justifyContent: 'center',
    pointerEvents: 'box-none',
  },
  middle: { alignItems: 'center', pointerEvents: 'box-none' },
  button: {
    width: 50,
    height: 50,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 3,
    borderWidth: 1.5,
    borderColor: 'rgba(255, 255, 255, 0.5)',
  },
  picture: { width: 22, height: 22 },
  bottom: { position: 'absolute', bottom: 0, left: 0, right: 0, flexDirection: 'row', alignItems: 'flex-end', gap: 20 },
  progress: { flex: 1 },
  times: { flexDirection: 'row', justifyContent: 'space-between' },
  time: { color: '#fff', fontSize: 12 },
});
