import type { Fn, Off } from '../common';

/** A page may have no screen keyboard, so the focus itself tells. */
export function onInputFocus(listener: Fn): Off {
  document.addEventListener('focusin', listener);
  return {
    remove: () => document.removeEventListener('focusin', listener),
  };
}
