import { type RefObject, useCallback, useEffect, useRef } from 'react';
import type { FlatList } from 'react-native';
import { EventEmitter } from '@/common/events';

const DELAY = 250;
/** A message that is long on its way, or has failed, is shown all the same. */
const LONGEST_WAIT = 1000;
/** By then a list that was moved slowly has arrived. */
const ARRIVAL = 500;
/** Only a way as short as this is worth seeing. */
const SLOW_DISTANCE = 1000;

/** Shows the message that was just sent, once it has its place among the rows. */
export function useScrollToBottom(
  list: RefObject<FlatList<string> | null>,
  offset: RefObject<number>,
  rowCount: number,
) {
  const isAsked = useRef(false);
  const isHeld = useRef(false);
  const lastCount = useRef(rowCount);

  const scrollToBottom = useCallback(() => {
    if (!isAsked.current) return;
    isAsked.current = false;
    isHeld.current = false;
    setTimeout(() => {
      list.current?.scrollToOffset({ animated: offset.current < SLOW_DISTANCE, offset: 0 });
      setTimeout(() => {
        // Rows that come or go on the way can stop the list.
        if (offset.current > 0 && !isHeld.current) list.current?.scrollToOffset({ animated: false, offset: 0 });
      }, ARRIVAL);
    }, DELAY);
  }, [list, offset]);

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

  return {
    onScrolledByUser: useCallback(() => {
      isHeld.current = true;
    }, []),
  };
}
