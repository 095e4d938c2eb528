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
