import type { ComponentType, RefObject } from 'react';
import type { Fn, Off } from '../common';

export type KeyboardHostProps = {
  /** The input whose keyboard this one stands in for. */
  inputRef?: RefObject<{ blur(): void; isFocused(): boolean } | null>;
  /** The registered keyboard to show, or none. */
  component?: string;
  initialProps?: object;
  onItemSelected?: (id: string, payload: unknown) => void;
  onRequestShowKeyboard?: (id: string) => void;
};

export interface CustomKeyboardsModule {
  // biome-ignore lint/suspicious/noExplicitAny: each keyboard has props of its own, handed over by its host.
  registerKeyboard(id: string, factory: () => ComponentType<any>): void;
  /** Goes to the newest host that shows this keyboard, even under a modal. */
  reportPick(id: string, payload: unknown): void;
  readonly KeyboardHost: ComponentType<KeyboardHostProps>;
  dismissKeyboard(): void;
  onResigned(listener: Fn): Off;
}
