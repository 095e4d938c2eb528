import { type RefObject, useCallback, useEffect, useRef } from 'react';
import type { FlatList, View } from 'react-native';
import { openAt } from '@/platform/lists';

/** So often the list is given time to lay out more rows on the way to the one that it shall scroll to. */
const MAX_TRIES = 30;
const TRY_AGAIN = 60;
/** So long after the newest posts have come, a first new message is one that the reader sees arrive. */
const OPENING = 2000;

type Failure = { index: number; averageItemLength: number; highestMeasuredFrameIndex: number };

type Opening = {
  rowIds: readonly string[];
  /** The row to go to; nothing is done for the newest one, where a list begins. */
  index: number;
  /** The row was asked for, so the list goes there however late it comes. */
  isAwaited?: boolean;
  /** The newest posts are still on their way, and with them the first new message may be another one. */
  isLoading?: boolean;
};

/**
 * Brings one row to the upper edge when the list opens: the first new message, or the post that was looked for. Whoever
 * has begun to scroll is left alone.
 */
export function useOpeningScroll(
  list: RefObject<FlatList<string> | null>,
  { rowIds, index, isAwaited = false, isLoading = false }: Opening,
) {
  const rows = useRef(rowIds);
  // Kept in mind by the row below it: the line above new messages moves away when older ones are loaded.
  const below = useRef<string>(undefined);
  const belowSince = useRef(0);
  const isDone = useRef(false);
  const shownAt = useRef(0);
  const scrolledAt = useRef(0);
  const isHeld = useRef(false);
  const failures = useRef(0);
  const laidOut = useRef({ rows: 0, failures: 0 });
  const frame = useRef(0);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  const getTarget = useCallback(() => (below.current === undefined ? 0 : rows.current.indexOf(below.current) + 1), []);

  const scroll = useCallback(() => {
    const target = getTarget();
    if (target > 0) list.current?.scrollToIndex({ animated: false, index: target, viewOffset: 0, viewPosition: 1 });
  }, [list, getTarget]);

  const scrollToIndex = useCallback(() => {
    if (isDone.current || !shownAt.current || getTarget() <= 0) return;
    isDone.current = true;
    scrolledAt.current = Date.now();
    // One that came long before the late answer has been seen to arrive, too.
    const since = Math.min(shownAt.current, belowSince.current);
    if (!isAwaited && !failures.current && Date.now() - since > OPENING) return;
    frame.current = requestAnimationFrame(() => {
      const before = failures.current;
      scroll();
      if (failures.current !== before) return;
      // Rows that were laid out in the meantime may have moved it away again.
      timer.current = setTimeout(() => !isHeld.current && scroll(), TRY_AGAIN);
    });
  }, [isAwaited, getTarget, scroll]);

  useEffect(() => {
    if (!isLoading && shownAt.current) shownAt.current = Date.now();
  }, [isLoading]);
  useEffect(() => {
    rows.current = rowIds;
    // A row that was not laid out yet is looked for again, and not what has become the first new message since.
    if (!isDone.current && !failures.current && below.current !== rowIds[index - 1]) {
      below.current = rowIds[index - 1];
      belowSince.current = Date.now();
    }
    if (!isLoading) scrollToIndex();
  }, [rowIds, index, isLoading, scrollToIndex]);
  useEffect(
    () => () => {
      cancelAnimationFrame(frame.current);
      clearTimeout(timer.current);
    },
    [],
  );

  return {
    /** The `ref` of the row to go to, so that the list need not be seen elsewhere before. */
    openAtRow: useCallback((row: View | null) => {
      if (!isDone.current) openAt(row);
    }, []),
    /** Call it when the rows have been laid out. */
    onContent: useCallback(() => {
      const isFirst = !shownAt.current;
      shownAt.current ||= Date.now();
      // What takes its place only now would push the post that was asked for out of sight.
      const isMoved = isAwaited && isDone.current && !isHeld.current && Date.now() - scrolledAt.current < OPENING;
      if (isMoved) scroll();
      else if (isFirst || !isLoading) scrollToIndex();
    }, [isAwaited, isLoading, scroll, scrollToIndex]),
    onScrolledByUser: useCallback(() => {
      isDone.current = true;
      isHeld.current = true;
    }, []),
    isScrolledByUser: () => isHeld.current,
    onScrollToIndexFailed: useCallback(
      ({ averageItemLength, highestMeasuredFrameIndex: rows }: Failure) => {
        failures.current += 1;
        if (rows > laidOut.current.rows) laidOut.current = { rows, failures: failures.current };
        if (isHeld.current || failures.current - laidOut.current.failures > MAX_TRIES) return;
        // The rows around the place where it should be are laid out next.
        list.current?.scrollToOffset({ animated: false, offset: averageItemLength * getTarget() });
        clearTimeout(timer.current);
        timer.current = setTimeout(() => {
          isDone.current = isHeld.current;
          scrollToIndex();
        }, TRY_AGAIN);
      },
      [list, scrollToIndex, getTarget],
    ),
  };
}
