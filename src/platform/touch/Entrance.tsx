import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { Animated } from 'react-native';
import { runAnimation } from '../animation';
import type { EntranceHandle, EntranceProps } from './types';

type Name = 'zoomIn' | 'zoomOut' | 'growOut';

// Scale and opacity at the start, at half time and at the end.
const frames: Record<Name, { scale: number[]; opacity: number[] }> = {
  zoomIn: { scale: [0.3, 0.65, 1], opacity: [0, 1, 1] },
  zoomOut: { scale: [1, 0.3, 0], opacity: [1, 0, 0] },
  growOut: { scale: [1, 3, 5], opacity: [1, 1, 0] },
};

/** Comes in with an animation when it mounts and can play another one before it goes. */
export function Entrance({ animation = 'zoomIn', duration = 200, style, children, ref }: EntranceProps) {
  const progress = useRef(new Animated.Value(0)).current;
  const [name, setName] = useState<Name>(animation);

  useEffect(() => {
    run(progress, duration);
  }, [progress, duration]);

  useImperativeHandle(
    ref,
    (): EntranceHandle => ({
      play: (next, time = 300) => {
        progress.stopAnimation();
        progress.setValue(0);
        setName(next);
        return run(progress, time);
      },
    }),
    [progress],
  );

  const inputRange = [0, 0.5, 1];
  const opacity = progress.interpolate({ inputRange, outputRange: frames[name].opacity });
  const scale = progress.interpolate({ inputRange, outputRange: frames[name].scale });
  return <Animated.View style={[style, { opacity, transform: [{ scale }] }]}>{children}</Animated.View>;
}

function run(progress: Animated.Value, duration: number): Promise<void> {
  return runAnimation(Animated.timing(progress, { toValue: 1, duration, useNativeDriver: false }), duration);
}
