import type { ComponentType, Ref } from 'react';
import type { Text as NativeText, TextProps as NativeTextProps } from 'react-native';

export type TextProps = NativeTextProps & { ref?: Ref<NativeText> };

export type TextModule = {
  /** Every text of the app. A long press does not press. */
  Text: ComponentType<TextProps>;
  /** Tells the browser which language it shows, for screen readers, translations and the forms of letters. */
  setLanguage(locale: string): void;
};
