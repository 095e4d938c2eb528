import type { ComponentType, Ref } from 'react';
import type { Animated, Text as NativeText, TextProps as NativeTextProps } from 'react-native';

export type TextProps = NativeTextProps & { ref?: Ref<NativeText> };

export type TextModule = {
  /** Every text of the app. A long press does not press. */
  Text: ComponentType<TextProps>;
  AnimatedText: ComponentType<Animated.AnimatedProps<NativeTextProps> & { ref?: Ref<NativeText> }>;
};
