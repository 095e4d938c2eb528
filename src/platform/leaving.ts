let isForced = false;

/** Lets the browser ask before the page goes, until the answered function is called. */
export function askBeforeLeaving(): () => void {
  const ask = (event: Event) => {
    if (!isForced) event.preventDefault();
  };
  window.addEventListener('beforeunload', ask);
  return () => window.removeEventListener('beforeunload', ask);
}

/** Where a login or the right to use the app has ended, a question would leave in sight what belongs to it. */
export function leaveAtOnce(leave: () => void): void {
  isForced = true;
  leave();
}
