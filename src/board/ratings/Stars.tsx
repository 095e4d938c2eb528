import { Image } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { isDarkTheme } from '@/entities/preferences/theme';
import { StarRating } from '@/platform/widgets/StarRating';

// The colour behind these pictures fills their stars.
const LIGHT = require('../../../assets/images/star/star-light.png');
const DARK = require('../../../assets/images/star/star-dark.png');

function useStar() {
  const theme = useSelector(getTheme);
  return { image: isDarkTheme(theme) ? DARK : LIGHT, filled: theme.colors.secondaryDark, theme };
}

/** Five stars, filled as far as the points go. */
export function Stars({ value, size }: { value: number; size: number }) {
  const { image, filled, theme } = useStar();
  return (
    <StarRating value={value} size={size} image={image} filledColor={filled} emptyColor={theme.colors.layoutBottom} />
  );
}

/** One filled star, as a sign beside a number. */
export function Star({ size }: { size: number }) {
  const { image, filled } = useStar();
  return <Image aria-hidden source={image} style={{ width: size, height: size, backgroundColor: filled }} />;
}
