import { Animated, type StyleProp, type ViewStyle } from 'react-native';
import { runAnimation } from '../animation';
import type { Motion, Tween } from './types';

/** What can be moved. */
export const MovingView = Animated.View;

export type Moving = { style: Animated.WithAnimatedValue<StyleProp<ViewStyle>>; run(): Promise<void> };

/** How a screen moves while it comes or leaves. It stands at the beginning of that until `run` is called. */
export function prepareMotion(motion: Motion, duration: number): Moving {
  const opacity = new Animated.Value(motion.alpha?.from ?? 1);
  const translateY = new Animated.Value(motion.translationY?.from ?? 0);
  const play = (value: Animated.Value, tween: Tween | undefined) =>
    tween ? [Animated.timing(value, { toValue: tween.to, duration: tween.duration, useNativeDriver: true })] : [];
  const tweens = [...play(opacity, motion.alpha), ...play(translateY, motion.translationY)];
  return {
    style: { opacity, transform: [{ translateY }] },
    run: () => runAnimation(Animated.parallel(tweens), duration),
  };
}
