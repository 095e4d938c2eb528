/** Runs the task when what has just been drawn is seen. Here drawing never waits for it. */
export const afterPainting = (task: () => void): void => task();
