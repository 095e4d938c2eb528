import { type RefObject, useCallback, useEffect, useRef, useState } from 'react';
import type { FlatList } from 'react-native';

/** So often the list is given time to lay out the row that it shall scroll to. */
const MAX_TRIES = 30;
const TRY_AGAIN = 60;
/** By then what was missed has been loaded, and a first new message is one that the reader sees arrive. */
const OPENING = 2000;

type Failure = { index: number; averageItemLength: number };

/**
 * Brings one row to the upper edge when the list opens: the first new message, or the post that was looked for. Whoever
 * has begun to scroll is left alone.
 */
export function useOpeningScroll(list: RefObject<FlatList<string> | null>, index: number) {
  const target = useRef(index);
  const isDone = useRef(false);
  const [openedAt] = useState(Date.now);
  const hasLayout = useRef(false);
  const isHeld = useRef(false);
  const failures = useRef(0);
  const frame = useRef(0);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  const scrollToIndex = useCallback(() => {
    if (isDone.current || !hasLayout.current || target.current <= 0) return;
    isDone.current = true;
    if (!failures.current && Date.now() - openedAt > OPENING) return;
    const scroll = () =>
      list.current?.scrollToIndex({ animated: false, index: target.current, viewOffset: 0, viewPosition: 1 });
    frame.current = requestAnimationFrame(() => {
      const before = failures.current;
      scroll();
      if (failures.current !== before) return;
      // Rows that were laid out in the meantime may have moved it away again.
      timer.current = setTimeout(() => !isHeld.current && scroll(), TRY_AGAIN);
    });
  }, [list, openedAt]);

  useEffect(() => {
    target.current = index;
    scrollToIndex();
  }, [index, scrollToIndex]);
  useEffect(
    () => () => {
      cancelAnimationFrame(frame.current);
      clearTimeout(timer.current);
    },
    [],
  );

  return {
    /** Call it when the rows have been laid out. */
    onContent: useCallback(() => {
      hasLayout.current = true;
      scrollToIndex();
    }, [scrollToIndex]),
    onScrolledByUser: useCallback(() => {
      isDone.current = true;
      isHeld.current = true;
    }, []),
    onScrollToIndexFailed: useCallback(
      ({ averageItemLength }: Failure) => {
        failures.current += 1;
        if (isHeld.current || failures.current > MAX_TRIES) return;
        // The rows around the place where it should be are laid out next.
        list.current?.scrollToOffset({ animated: false, offset: averageItemLength * target.current });
        timer.current = setTimeout(() => {
          isDone.current = isHeld.current;
          scrollToIndex();
        }, TRY_AGAIN);
      },
      [list, scrollToIndex],
    ),
  };
}
