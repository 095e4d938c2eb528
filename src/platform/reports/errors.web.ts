import type { NativeMetrics } from './types';

/** Hands over what no handler of the app caught. An error that emptied the drawn tree is fatal. */
export function watchScriptErrors(report: (error: unknown, isFatal: boolean) => void): void {
  window.addEventListener('error', ({ error }) => {
    // The browser tells of layout loops and of foreign scripts this way too, without an error.
    if (error === undefined || error === null) return;
    report(error, document.getElementById('root')?.childElementCount === 0);
  });
}

/** A page has no native side. */
export function watchNativeErrors(_report: (text: string) => void): void {}

export function startMetrics(): NativeMetrics {
  const now = Date.now();
  const start = Math.round(performance.timeOrigin);
  return { appReload: start, processPackagesStart: start, processPackagesEnd: now, appContentAppeared: now };
}
