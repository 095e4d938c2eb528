import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

const MOVE_TIME = 200;

/** A thin bar that fills from the left. `progress` goes from 0 to 1. */
export function AnimatedProgressBar({ progress, color }: { progress: number; color: string }) {
  const [part] = useState(() => new Animated.Value(progress));
  useEffect(() => {
    const move = Animated.timing(part, {
      toValue: progress,
      duration: MOVE_TIME,
      useNativeDriver: false,
      isInteraction: false,
    });
    move.start();
    return () => move.stop();
  }, [part, progress]);
  const width = part.interpolate({ inputRange: [0, 1], outputRange: ['0%', '100%'] });
  return (
    <View style={styles.track}>
      <Animated.View style={{ height: '100%', width, backgroundColor: color }} />
    </View>
  );
}

const styles = StyleSheet.create({
  track: { height: 4, borderRadius: 2, overflow: 'hidden', backgroundColor: 'rgba(255, 255, 255, 0.16)' },
});
