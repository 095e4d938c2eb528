import type { NativeMetrics } from './types';

type Handler = (error: unknown, isFatal?: boolean) => void;

declare const ErrorUtils: { getGlobalHandler(): Handler; setGlobalHandler(handler: Handler): void } | undefined;

/** Takes the place of the toolkit's own handler, which would close the app before anybody could say why. */
export function watchScriptErrors(report: (error: unknown, isFatal: boolean) => void): void {
  if (typeof ErrorUtils === 'undefined') return;
  const previous = ErrorUtils.getGlobalHandler();
  ErrorUtils.setGlobalHandler((error, isFatal) => {
    report(error, isFatal === true);
    if (__DEV__) previous(error, isFatal);
  });
}

/** A crash of the native side needs native code to be caught. */
export function watchNativeErrors(_report: (text: string) => void): void {}

const loadedAt = Date.now();

export function startMetrics(): NativeMetrics {
  return {
    appReload: loadedAt,
    processPackagesStart: loadedAt,
    processPackagesEnd: loadedAt,
    appContentAppeared: Date.now(),
  };
}
