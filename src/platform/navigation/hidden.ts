import type { ViewStyle } from 'react-native';

/** Keeps a covered screen's size and scroll position. */
export const hidden: ViewStyle = { opacity: 0 };

/** Of a screen that is covered or leaves. */
export const untouchable: ViewStyle = { pointerEvents: 'none' };
