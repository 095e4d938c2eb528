import { keepSize } from './enlarging.web';
import { isTextField } from './text-field.web';
import { keepUndo } from './undo.web';

export { KeyboardBar, KeyboardScrollView } from './avoiding';
export { ComposerInput } from './ComposerInput.web';
export { onHide, onShow, testing } from './events.web';
export type * from './types';

keepSize();
keepUndo();

/** Only a field has a keyboard to put away. A button keeps the focus, which comes back to it from what it opens. */
export function dismiss(): void {
  const { activeElement } = document;
  if (activeElement instanceof HTMLElement && isTextField(activeElement)) activeElement.blur();
}
