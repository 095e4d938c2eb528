export { KeyboardBar, KeyboardScrollView } from './avoiding';
export { ComposerInput } from './ComposerInput.web';
export { onHide, onShow, testing } from './events.web';
export type * from './types';

export function dismiss(): void {
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
}
