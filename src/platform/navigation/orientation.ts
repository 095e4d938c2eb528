import * as ScreenOrientation from 'expo-screen-orientation';
import type { Options } from './types';

const locks = {
  portrait: ScreenOrientation.OrientationLock.PORTRAIT_UP,
  landscape: ScreenOrientation.OrientationLock.LANDSCAPE,
  any: ScreenOrientation.OrientationLock.DEFAULT,
};

export function lockOrientation(allowed: NonNullable<Options['layout']>['orientation']): void {
  const only = allowed?.length === 1 ? allowed[0] : undefined;
  ScreenOrientation.lockAsync(locks[only ?? 'any']).catch(() => {
    // Some tablets and split windows refuse; the screens then turn freely.
  });
}
