import { useEffect, useState } from 'react';
import { Animated, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Text } from '@/platform/text';
import { Slider } from '@/platform/widgets/Slider';
import { barHeights } from '@/posts/viewer/gallery/bars';
import type { useVideo } from '@/posts/viewer/video/useVideo';
import { humanizeVideoDuration } from '@/posts/viewer/video/video-time';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { inBrowser } from '@/ui/touch/environment';
import { Touchable } from '@/ui/touch/Touchable';

const FADE = 250;

type VideoControlsProps = { name: string; isShown: boolean; video: ReturnType<typeof useVideo> };

/** What lies over a video: to play it or pause it, and how far it is. */
export function VideoControls({ name, isShown, video }: VideoControlsProps) {
  const { isPaused, duration, current, press, slide, seek } = video;
  const { footer } = barHeights(useWindowDimensions());
  const [opacity] = useState(() => new Animated.Value(isShown ? 1 : 0));

  useEffect(() => {
    const fade = Animated.timing(opacity, { toValue: isShown ? 1 : 0, duration: FADE, useNativeDriver: !inBrowser });
    fade.start();
    return () => fade.stop();
  }, [opacity, isShown]);

  return (
    <Animated.View aria-hidden={!isShown} style={[styles.layer, !isShown && styles.passive, { opacity }]}>
      <Touchable
        testID="video-play"
        accessibilityLabel={name}
        aria-pressed={!isPaused}
        onPress={press}
        style={styles.button}
      >
        <AmbrellIcon name={isPaused ? 'play-circle-regular' : 'pause-circle-regular'} size={72} color="#fff" />
      </Touchable>
      <View style={[styles.bottom, { bottom: footer }]}>
        <View style={styles.times}>
          <Text style={styles.time}>{humanizeVideoDuration(current)}</Text>
          <Text style={styles.time}>{humanizeVideoDuration(duration)}</Text>
        </View>
        <Slider
          testID="video-slider"
          accessibilityLabel={name}
          value={Math.floor(current)}
          maximum={Math.floor(duration)}
          onSlidingStart={slide}
          onValueChange={slide}
          onSlidingComplete={seek}
          filledColor="#fff"
          thumbStyle={styles.thumb}
        />
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  layer: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.3)',
    pointerEvents: 'box-none',
  },
  passive: { pointerEvents: 'none' },
  button: { width: 72, height: 72 },
  bottom: { position: 'absolute', left: 16, right: 16 },
  times: { flexDirection: 'row', justifyContent: 'space-between' },
  time: { color: '#fff', fontSize: 12 },
  thumb: { width: 16, height: 16, boxShadow: '0 6px 14px rgba(0, 0, 0, 0.24)' },
});
