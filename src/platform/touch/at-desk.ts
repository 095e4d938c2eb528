/** In a browser, and without a keyboard on the screen. */
export const isAtDesk = (): boolean =>
  typeof document !== 'undefined' && !window.matchMedia?.('(pointer: coarse)').matches;
