let isForced = false;
let questions = 0;

/** Lets the browser ask before the page goes, until the answered function is called. */
export function askBeforeLeaving(): () => void {
  const ask = (event: Event) => {
    if (!isForced) event.preventDefault();
  };
  questions += 1;
  window.addEventListener('beforeunload', ask);
  return () => {
    questions -= 1;
    window.removeEventListener('beforeunload', ask);
  };
}

/** Whether something would be lost with the page. */
export const mayLeave = (): boolean => questions === 0;

/**
 * Calls back when the page is closed or loaded anew, and not while it is only out of sight. It is hidden by then, so that
 * what is saved outlives it.
 */
export function onPageClosed(listener: () => void): () => void {
  const close = () => {
    if (document.visibilityState === 'hidden') listener();
    else document.addEventListener('visibilitychange', listener, { once: true });
  };
  window.addEventListener('pagehide', close);
  return () => window.removeEventListener('pagehide', close);
}

/** Where a login or the right to use the app has ended, a question would leave in sight what belongs to it. */
export function leaveAtOnce(leave: () => void): void {
  isForced = true;
  leave();
}
