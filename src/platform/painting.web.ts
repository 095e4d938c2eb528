/** Nothing is painted in a page that nobody sees. */
const LONGEST = 200;

/**
 * Runs the task when what has just been drawn is seen. Tasks that make the browser lay out the page, or that could wait,
 * would hold it up.
 */
export function afterPainting(task: () => void): void {
  let isDone = false;
  const run = () => {
    if (isDone) return;
    isDone = true;
    task();
  };
  requestAnimationFrame(() => setTimeout(run));
  setTimeout(run, LONGEST);
}

/** Runs a task that may keep the page busy for a moment when nothing else is to be done, and soon in any case. */
export function whenIdle(task: () => void): void {
  if (typeof requestIdleCallback === 'function') requestIdleCallback(task, { timeout: 300 });
  else task();
}
