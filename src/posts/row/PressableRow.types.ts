import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { Theme } from '@/entities/preferences/theme';

export type PressableRowProps = {
  /** The keyboard comes to a list by its newest row; without this it finds buttons in the row. */
  isNewest?: boolean;
  testID?: string;
  theme: Theme;
  onPress: () => void;
  onHold: () => void;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};
