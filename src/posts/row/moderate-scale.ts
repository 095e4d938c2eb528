import { Dimensions } from 'react-native';

/** The width that sizes are given for. */
const USUAL_WIDTH = 350;
/** That of the largest phones. Wider screens have room for more, not for larger things. */
const MAX_WIDTH = 480;

const { width, height } = Dimensions.get('window');
// A low window, as page zoom makes it, still has room for whole lines.
const growth = Math.min(width, Math.max(height, USUAL_WIDTH), MAX_WIDTH) / USUAL_WIDTH - 1;

/**
 * A size that grows with the screen, `factor` times as much as the screen itself. In whole points, since a list adds up the
 * heights of its rows, and browsers tell it no others.
 */
export const moderateScale = (size: number, factor = 0.5): number => Math.round(size * (1 + growth * factor));
