import type { ViewStyle } from 'react-native';

/** Keeps a covered screen's size and scroll position. */
export const hidden: ViewStyle = { opacity: 0 };
