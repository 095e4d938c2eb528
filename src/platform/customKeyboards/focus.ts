import type { Fn, Off } from '../common';
import { onShow } from '../keyboard';

export function onInputFocus(listener: Fn): Off {
  return onShow(() => listener());
}
