import { useMemo } from 'react';
import { useSteady } from '@/common/useSteady';

/**
 * Merges a burst of calls into one: the last call, `wait` after it, or with `immediate` the first call, at once.
 * `callback` runs after each call that was let through.
 */
export function debounce<A extends unknown[]>(
  func: (...args: A) => unknown,
  wait: number,
  immediate = false,
  callback?: () => void,
): (...args: A) => void {
  let timer: ReturnType<typeof setTimeout> | null = null;

  return (...args) => {
    const callNow = immediate && timer === null;
    if (timer !== null) clearTimeout(timer);
    timer = setTimeout(() => {
      timer = null;
      if (immediate) return;
      func(...args);
      callback?.();
    }, wait);
    if (callNow) {
      func(...args);
      callback?.();
    }
  };
}

const DOUBLE_TAP_INTERVAL = 500;

let lateness = 0;

/** To be told of each tap before it is handled: a busy phone gets round to it late, and what counts is when it was made. */
export function noteTap(madeAt: number): void {
  lateness = performance.now() - madeAt;
}

/** A handler that ignores presses within `interval` of the last one that it let through. */
export function preventDoubleTap<A extends unknown[]>(
  handler: (...args: A) => unknown,
  interval = DOUBLE_TAP_INTERVAL,
): (...args: A) => void {
  let acceptedAt = Number.NEGATIVE_INFINITY;
  return (...args) => {
    const madeAt = performance.now() - lateness;
    if (madeAt - acceptedAt < interval) return;
    acceptedAt = madeAt;
    handler(...args);
  };
}

/** The same guard for function components: it outlives redraws and calls the newest handler. */
export function usePreventDoubleTap<A extends unknown[]>(
  handler: (...args: A) => unknown,
  interval = DOUBLE_TAP_INTERVAL,
): (...args: A) => void {
  const newest = useSteady(handler);
  return useMemo(() => preventDoubleTap(newest, interval), [newest, interval]);
}

/**
 * Runs `fn` with these arguments at most once in `wait` ms; the last call of a burst is followed by a run.
 * What the returned function is called with does not matter.
 */
export function throttle<A extends unknown[]>(fn: (...args: A) => unknown, wait: number, ...args: A): () => void {
  let lastRun: number | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const run = () => {
    lastRun = Date.now();
    fn(...args);
  };

  return () => {
    if (lastRun === undefined) {
      run();
      return;
    }
    clearTimeout(timer);
    timer = setTimeout(run, Math.max(0, wait - (Date.now() - lastRun)));
  };
}
