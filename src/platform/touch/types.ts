import type { ComponentType, ReactNode } from 'react';
import type { StyleProp, ViewProps, ViewStyle } from 'react-native';
import type { Fn } from '../common';

export type FeedbackTouchableProps = {
  onPress?: Fn;
  /** A long press does not press. */
  onLongPress?: Fn;
  /** A finger that lifts after so long has pressed long. One that rests on is told of once it can hardly scroll any more. */
  delayLongPress?: number;
  /** A finger that moves away ends both; on unless set to false. */
  cancelOnPanning?: boolean;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  accessibilityLabel?: string;
  children?: ReactNode;
};

export type TouchModule = {
  GestureRoot: ComponentType<ViewProps>;
  FeedbackTouchable: ComponentType<FeedbackTouchableProps>;
  haptic(kind?: 'impactLight'): void;
};
