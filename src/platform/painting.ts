/** Runs the task when what has just been drawn is seen. Here drawing never waits for it. */
export const afterPainting = (task: () => void): void => task();

/** Runs a task that may keep the app busy for a moment when nothing else is to be done. */
export const whenIdle = (task: () => void): void => task();
