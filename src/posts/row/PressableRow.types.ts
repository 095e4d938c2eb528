import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { Theme } from '@/entities/preferences/theme';

export type PressableRowProps = {
  /** The keyboard comes to the list by its newest row. */
  isNewest: boolean;
  theme: Theme;
  onPress: () => void;
  onHold: () => void;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};
