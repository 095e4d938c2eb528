export { KeyboardHost } from './KeyboardHost';
export { dismissKeyboard, onResigned, registerKeyboard, reportPick } from './registry';
export type * from './types';
