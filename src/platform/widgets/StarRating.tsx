import { Image, StyleSheet, View } from 'react-native';
import { Path, Svg } from '../svg';
import type { StarRatingProps } from './types';

const STARS = [1, 2, 3, 4, 5];
const STAR = 'M12 1.8l3.1 6.5 7.1.9-5.2 5 1.3 7.1L12 17.9l-6.3 3.4L7 14.2l-5.2-5 7.1-.9z';

export function StarRating(props: StarRatingProps) {
  const { value, size = 16, image, filledColor = '#f1c40f', emptyColor = '#c8c7c8', style } = props;
  // A company without reviews has no number yet.
  const part = Math.min(5, Math.max(0, value || 0)) / 5;
  const row = (color: string) => (
    <View style={[styles.row, { width: size * 5, backgroundColor: image ? color : undefined }]}>
      {STARS.map((star) =>
        image ? (
          <Image key={star} source={image} style={{ width: size, height: size }} />
        ) : (
          <Svg key={star} width={size} height={size} viewBox="0 0 24 24">
            <Path d={STAR} fill={color} />
          </Svg>
        ),
      )}
    </View>
  );
  return (
    <View
      accessible
      accessibilityRole="image"
      accessibilityLabel={`${Math.round(part * 500) / 100} / 5`}
      style={[{ width: size * 5, height: size }, ownColors, style]}
    >
      {row(emptyColor)}
      <View style={[styles.filled, { width: size * 5 * part }]}>{row(filledColor)}</View>
    </View>
  );
}

// Where the system takes all other colours away, these still tell a full star from an empty one.
const ownColors: object = { forcedColorAdjust: 'none' };

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  filled: { position: 'absolute', left: 0, top: 0, bottom: 0, overflow: 'hidden' },
});
