import { Keyboard } from 'react-native';

export { KeyboardBar, KeyboardScrollView } from './avoiding';
export { ComposerInput } from './ComposerInput';
export { onHide, onShow } from './events';
export type * from './types';

export function dismiss(): void {
  Keyboard.dismiss();
}
