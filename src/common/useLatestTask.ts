import { useRef, useState } from 'react';

/**
 * Runs tasks one after the other and tells whether one still runs. Of those that wait only the newest is run: what was
 * asked for last is what holds in the end.
 */
export function useLatestTask(): [isRunning: boolean, run: (task: () => Promise<void>) => Promise<void>] {
  const running = useRef(false);
  const next = useRef<(() => Promise<void>) | null>(null);
  const [isRunning, setIsRunning] = useState(false);

  const run = async (task: () => Promise<void>) => {
    next.current = task;
    if (running.current) return;
    running.current = true;
    setIsRunning(true);
    try {
      while (next.current) {
        const newest: () => Promise<void> = next.current;
        next.current = null;
        await newest();
      }
    } finally {
      running.current = false;
      setIsRunning(false);
    }
  };
  return [isRunning, run];
}
