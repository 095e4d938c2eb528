import type { Off } from '../common';

/** `byKey` tells Escape, which is easily pressed once too often, from the button itself. */
export type BackHandler = (byKey: boolean) => boolean;

export type BackButtonModule = {
  /** The newest handler is asked first; true ends it. Only navigation stands "last", after all others. */
  onBackPress(handler: BackHandler, place?: 'last'): Off;
};
