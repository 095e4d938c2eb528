import { type RefObject, useCallback, useRef } from 'react';
import type { FlatList } from 'react-native';

/** Until what was just sent has its place. */
const DELAY = 250;
/** By then a list that was moved slowly has arrived. */
const ARRIVAL = 500;
/** Only a way as short as this is worth seeing. */
const SLOW_DISTANCE = 1000;

/** Brings a list to its newest row, unless somebody scrolls meanwhile. `offset` is how far away from it the list is. */
export function useWayToNewest(list: RefObject<FlatList<string> | null>, offset: RefObject<number>) {
  const isHeld = useRef(false);
  const goToNewest = useCallback(() => {
    isHeld.current = false;
    setTimeout(() => {
      list.current?.scrollToOffset({ animated: offset.current < SLOW_DISTANCE, offset: 0 });
      setTimeout(() => {
        // Rows that come or go on the way can stop the list.
        if (offset.current > 0 && !isHeld.current) list.current?.scrollToOffset({ animated: false, offset: 0 });
      }, ARRIVAL);
    }, DELAY);
  }, [list, offset]);
  const onScrolledByUser = useCallback(() => {
    isHeld.current = true;
  }, []);
  return { goToNewest, onScrolledByUser };
}
