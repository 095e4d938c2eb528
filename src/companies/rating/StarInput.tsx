import { Image, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { isDarkTheme } from '@/entities/preferences/theme';
import { Touchable } from '@/ui/touch/Touchable';

// The colour behind these pictures fills their stars.
const LIGHT = require('../../../assets/images/star/star-padded-light.png');
const DARK = require('../../../assets/images/star/star-padded-dark.png');

const STARS = [1, 2, 3, 4, 5] as const;
export type StarCount = (typeof STARS)[number];

type StarInputProps = {
  /** What the stars are for. */
  label: string;
  value: StarCount | 0;
  onChange: (value: StarCount) => void;
};

/** Five stars to choose from. Those up to the chosen one are filled. */
export function StarInput({ label, value, onChange }: StarInputProps) {
  const theme = useSelector(getTheme);
  const { secondaryDark, layoutTop } = theme.colors;
  return (
    <View accessibilityRole="radiogroup" accessibilityLabel={label} style={[styles.row, ownColors]}>
      {STARS.map((star) => (
        <Touchable
          key={star}
          testID={`star-${star}`}
          accessibilityRole="radio"
          accessibilityLabel={`${star} / ${STARS.length}`}
          aria-checked={star === value}
          onPress={() => onChange(star)}
        >
          <Image
            source={isDarkTheme(theme) ? DARK : LIGHT}
            style={[styles.star, { backgroundColor: star <= value ? secondaryDark : layoutTop }]}
          />
        </Touchable>
      ))}
    </View>
  );
}

// Where the system takes all other colours away, these still tell what is chosen.
const ownColors: object = { forcedColorAdjust: 'none' };

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'center', gap: 8 },
  star: { width: 48, height: 48 },
});
