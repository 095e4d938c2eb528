import type { ReactNode, RefObject } from 'react';
import type { NativeScrollEvent, ScrollView, StyleProp, ViewStyle } from 'react-native';
import type { PanGestureHandler, TapGestureHandler } from 'react-native-gesture-handler';

export type PanelScrollViewProps = {
  ref?: RefObject<ScrollView | null>;
  /** Holds the content back until the panel is fully open. */
  master: RefObject<TapGestureHandler | null>;
  drag: RefObject<PanGestureHandler | null>;
  /** How much of the content's height lies below the window until the panel is fully open. */
  hiddenHeight: number;
  /** How far the content was scrolled when the finger took it. */
  onDragStart: (offset: number) => void;
  onScroll?: (event: NativeScrollEvent) => void;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};
