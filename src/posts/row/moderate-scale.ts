import { Dimensions } from 'react-native';

/** The width that sizes are given for. */
const USUAL_WIDTH = 350;

const { width, height } = Dimensions.get('window');
const growth = Math.min(width, height) / USUAL_WIDTH - 1;

/** A size that grows with the screen, `factor` times as much as the screen itself. */
export const moderateScale = (size: number, factor = 0.5): number => size * (1 + growth * factor);
