let isForced = false;

/** Lets the browser ask before the page goes, until the answered function is called. */
export function askBeforeLeaving(): () => void {
  const ask = (event: Event) => {
    if (!isForced) event.preventDefault();
  };
  window.addEventListener('beforeunload', ask);
  return () => window.removeEventListener('beforeunload', ask);
}

/** For a login that has ended: a question would leave in sight what belongs to it. */
export function reloadAtOnce(): void {
  isForced = true;
  location.reload();
}
