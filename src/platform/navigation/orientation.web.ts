import type { Options } from './types';

/** A browser window has the shape that the person gives it. */
export function lockOrientation(_allowed: NonNullable<Options['layout']>['orientation']): void {}
