import type { Off } from '../common';

export type BackHandler = () => boolean;

export type BackButtonModule = {
  /**
   * The newest handler is asked first; true ends it. "first" and "last" are for the platform layer itself:
   * an open alert is asked before all others, navigation after them.
   */
  onBackPress(handler: BackHandler, place?: 'first' | 'last'): Off;
};
