import type { Off } from '../common';

export type BackHandler = () => boolean;

export type BackButtonModule = {
  /** The newest handler is asked first; true ends it. Only navigation stands "last", after all others. */
  onBackPress(handler: BackHandler, place?: 'last'): Off;
};
