import { StyleSheet, View } from 'react-native';
import { Circle, Svg } from '../svg';
import type { ProgressRingProps } from './types';

export function ProgressRing(props: ProgressRingProps) {
  const { size, width, fill, color, trackColor, children, style, testID } = props;
  const middle = size / 2;
  const radius = (size - width) / 2;
  const length = 2 * Math.PI * radius;
  const part = Math.min(100, Math.max(0, fill || 0)) / 100;
  const ring = { cx: middle, cy: middle, r: radius, strokeWidth: width, fill: 'none' };
  return (
    <View
      testID={testID}
      accessibilityRole="progressbar"
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.round(part * 100)}
      style={[{ width: size, height: size }, styles.ring, style]}
    >
      <Svg width={size} height={size} style={StyleSheet.absoluteFill}>
        {trackColor ? <Circle {...ring} stroke={trackColor} /> : null}
        {part > 0 ? (
          <Circle
            {...ring}
            stroke={color}
            strokeLinecap="butt"
            strokeDasharray={[length * part, length]}
            transform={`rotate(-90 ${middle} ${middle})`}
          />
        ) : null}
      </Svg>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ ring: { alignItems: 'center', justifyContent: 'center' } });
