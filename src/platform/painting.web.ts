/** Nothing is painted in a page that nobody sees. */
const LONGEST = 200;

/**
 * Runs the task when what has just been drawn is seen. Tasks that make the browser lay out the page, or that could wait,
 * would hold it up. A key that comes sooner finds it done: it must not reach what has just been covered.
 */
export function afterPainting(task: () => void): void {
  let isDone = false;
  const run = () => {
    if (isDone) return;
    isDone = true;
    removeEventListener('keydown', run, true);
    task();
  };
  requestAnimationFrame(() => setTimeout(run));
  setTimeout(run, LONGEST);
  addEventListener('keydown', run, true);
}

/** Runs a task that may keep the page busy for a moment when nothing else is to be done, and soon in any case. */
export function whenIdle(task: () => void): void {
  if (typeof requestIdleCallback === 'function') requestIdleCallback(task, { timeout: 300 });
  else task();
}
