import { LinearGradient } from 'expo-linear-gradient';
import type { GradientProps } from './types';

/** From the top down. Touches pass to what lies below. */
export function Gradient({ colors, locations, style, children }: GradientProps) {
  const [first = 'transparent', second = first, ...others] = colors;
  const [start, next, ...rest] = locations ?? [];
  return (
    <LinearGradient
      colors={[first, second, ...others]}
      locations={start !== undefined && next !== undefined ? [start, next, ...rest] : undefined}
      pointerEvents="none"
      style={style}
    >
      {children}
    </LinearGradient>
  );
}
