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

/** Where a login or the right to use the app has ended, a question would leave in sight what belongs to it. */
export function leaveAtOnce(leave: () => void): void {
  isForced = true;
  leave();
}
