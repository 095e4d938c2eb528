import type { ComponentType, ReactNode, Ref } from 'react';
import type { ScrollViewProps, StyleProp, TextInputProps, ViewStyle } from 'react-native';
import type { Fn, Off } from '../common';
import type { PickedFile } from '../pickers/types';

export type ComposerInputHandle = {
  focus(): void;
  blur(): void;
  isFocused(): boolean;
  /** Ends in `onChangeText` with the flag. */
  setText(text: string, fromAutocomplete: boolean): void;
  /** Makes the system's keyboard forget the word it was completing. */
  resetKeyboard(): void;
};

export type ComposerInputProps = Omit<TextInputProps, 'onChangeText'> & {
  onChangeText?: (text: string, fromAutocomplete: boolean) => void;
  onPasteFiles?: (error: string | null, files: PickedFile[]) => void;
  ref?: Ref<ComposerInputHandle>;
};

export type KeyboardScrollViewHandle = { scrollTo(y: number): void };
export type KeyboardScrollViewProps = Omit<ScrollViewProps, 'ref'> & { ref?: Ref<KeyboardScrollViewHandle> };
export type KeyboardBarProps = { children?: ReactNode; style?: StyleProp<ViewStyle>; testID?: string };

export interface KeyboardModule {
  dismiss(): void;
  onShow(listener: (event: { height: number }) => void): Off;
  onHide(listener: Fn): Off;
  readonly ComposerInput: ComponentType<ComposerInputProps>;
  /** Keeps the focused input in view. */
  readonly KeyboardScrollView: ComponentType<KeyboardScrollViewProps>;
  /** Stays on the keyboard's upper edge. */
  readonly KeyboardBar: ComponentType<KeyboardBarProps>;
}

export interface KeyboardTesting {
  show(height: number): void;
  hide(): void;
}
