import { useCallback, useEffect, useRef, useState } from 'react';

/** A state whose setter takes a task for the moment when the change shows, also if the value stays the same. */
export function useStateThen<T>(initial: T): [T, (value: T, then?: () => void) => void] {
  const [state, setState] = useState({ value: initial });
  const tasks = useRef<(() => void)[]>([]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: runs after each change
  useEffect(() => {
    for (const task of tasks.current.splice(0)) task();
  }, [state]);

  const set = useCallback((value: T, then?: () => void) => {
    if (then) tasks.current.push(then);
    setState({ value });
  }, []);
  return [state.value, set];
}
