import { useRef, useState } from 'react';

/** Runs a task and tells whether it still runs. What is asked for meanwhile, by a second tap too, is left out. */
export function useOneTask(): [isRunning: boolean, run: (task: () => Promise<void>) => Promise<void>] {
  const running = useRef(false);
  const [isRunning, setIsRunning] = useState(false);

  const run = async (task: () => Promise<void>) => {
    if (running.current) return;
    running.current = true;
    setIsRunning(true);
    try {
      await task();
    } finally {
      running.current = false;
      setIsRunning(false);
    }
  };
  return [isRunning, run];
}
