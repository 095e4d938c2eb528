import type { Animated } from 'react-native';

/** Resolves at the end of the animation, also in a hidden page, where the browser draws no frames. */
export function runAnimation(animation: Animated.CompositeAnimation, duration: number): Promise<void> {
  return new Promise((resolve) => {
    const timer = setTimeout(() => {
      animation.stop();
      resolve();
    }, duration + 100);
    animation.start(() => {
      clearTimeout(timer);
      resolve();
    });
  });
}
