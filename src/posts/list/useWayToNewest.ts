import { type RefObject, useCallback, useMemo, useRef } from 'react';
import type { FlatList } from 'react-native';

/** Until what was just sent has its place. */
const DELAY = 250;
/** By then a list that was moved slowly has arrived. */
const ARRIVAL = 500;
/** Only a way as short as this is worth seeing. */
const SLOW_DISTANCE = 1000;
/** Above the newest row, so that a notice over the list leaves it free. */
const ROOM = 48;

/** Brings a list to its newest row, unless somebody scrolls meanwhile. `offset` is how far away from it the list is. */
export function useWayToNewest(list: RefObject<FlatList<string> | null>, offset: RefObject<number>) {
  const isHeld = useRef(false);
  const { goToNewest, showNewest } = useMemo(() => {
    const go = (scroll: (animated: boolean) => void) => {
      isHeld.current = false;
      setTimeout(() => {
        scroll(offset.current < SLOW_DISTANCE);
        setTimeout(() => {
          // Rows that come or go on the way can stop the list.
          if (offset.current > 0 && !isHeld.current) scroll(false);
        }, ARRIVAL);
      }, DELAY);
    };
    return {
      goToNewest: () => go((animated) => list.current?.scrollToOffset({ animated, offset: 0 })),
      /** The start of the row itself, where much may stand before it. With a picture it can be higher than the window. */
      showNewest: () => go((animated) => list.current?.scrollToIndex({ animated, index: 0, viewOffset: ROOM })),
    };
  }, [list, offset]);
  const onScrolledByUser = useCallback(() => {
    isHeld.current = true;
  }, []);
  return { goToNewest, showNewest, onScrolledByUser };
}
