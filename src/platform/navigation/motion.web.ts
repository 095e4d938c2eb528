import { StyleSheet, View } from 'react-native';
import type { Moving } from './motion';
import type { Motion } from './types';

export const MovingView = View;

/** The browser moves the screen by itself, also while the page is busy drawing it. */
export function prepareMotion(motion: Motion, duration: number): Moving {
  const at = (end: 'from' | 'to') => ({
    opacity: motion.alpha?.[end] ?? 1,
    transform: `translateY(${motion.translationY?.[end] ?? 0}px)`,
  });
  // The toolkit's types do not know it.
  const animation: object = {
    animationKeyframes: { from: at('from'), to: at('to') },
    animationDuration: `${duration}ms`,
    animationTimingFunction: 'ease-in-out',
    animationFillMode: 'both',
  };
  const { moving } = StyleSheet.create({ moving: animation });
  return { style: moving, run: () => new Promise((resolve) => setTimeout(resolve, duration)) };
}
