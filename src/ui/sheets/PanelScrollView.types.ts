import type { ReactNode, Ref, RefObject } from 'react';
import type { NativeScrollEvent, ScrollView, StyleProp, ViewStyle } from 'react-native';
import type { PanGestureHandler, TapGestureHandler } from 'react-native-gesture-handler';

export type PanelScrollViewProps = {
  ref?: Ref<ScrollView>;
  /** Holds the content back until the panel is fully open. */
  master: RefObject<TapGestureHandler | null>;
  drag: RefObject<PanGestureHandler | null>;
  /** How much of the content's height lies below the window until the panel is fully open. */
  hiddenHeight: number;
  /** How far the content was scrolled when the finger took it. */
  onDragStart: (offset: number) => void;
  /** Called while less than a screen is left below, for content that comes bit by bit. */
  onNearEnd?: () => void;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

export const isNearEnd = ({ contentOffset, contentSize, layoutMeasurement }: NativeScrollEvent): boolean =>
  contentOffset.y + 2 * layoutMeasurement.height > contentSize.height;
