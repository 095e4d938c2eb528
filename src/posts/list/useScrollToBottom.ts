import { type RefObject, useCallback, useEffect, useRef } from 'react';
import type { FlatList } from 'react-native';
import { EventEmitter } from '@/common/events';
import { useWayToNewest } from '@/posts/list/useWayToNewest';

/** A message that is long on its way, or has failed, is shown all the same. */
const LONGEST_WAIT = 1000;

/** Shows the message that was just sent, once it has its place among the rows. */
export function useScrollToBottom(
  list: RefObject<FlatList<string> | null>,
  offset: RefObject<number>,
  rowCount: number,
) {
  const isAsked = useRef(false);
  const lastCount = useRef(rowCount);
  const { goToNewest, onScrolledByUser } = useWayToNewest(list, offset);

  const scrollToBottom = useCallback(() => {
    if (!isAsked.current) return;
    isAsked.current = false;
    goToNewest();
  }, [goToNewest]);

  useEffect(
    () =>
      EventEmitter.on('scroll-to-bottom', () => {
        isAsked.current = true;
        setTimeout(scrollToBottom, LONGEST_WAIT);
      }),
    [scrollToBottom],
  );
  useEffect(() => {
    if (lastCount.current === rowCount) scrollToBottom();
    lastCount.current = rowCount;
  });

  return { onScrolledByUser };
}
