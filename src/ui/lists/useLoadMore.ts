import { useRef } from 'react';
import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent } from 'react-native';

/** So many heights of the list before its end the next page is asked for. */
const DISTANCE = 6;

/** Asks for more while the user scrolls towards a near end. The owner ignores what comes while a page is on its way. */
export function useLoadMore(onLoadMore?: () => void) {
  const listHeight = useRef(0);
  const lastOffset = useRef(0);
  return {
    onLayout: ({ nativeEvent }: LayoutChangeEvent) => {
      listHeight.current = nativeEvent.layout.height;
    },
    onScroll: ({ nativeEvent: { contentOffset, contentSize } }: NativeSyntheticEvent<NativeScrollEvent>) => {
      const { y } = contentOffset;
      if (y <= 0) return;
      const towardsEnd = lastOffset.current < y;
      lastOffset.current = y;
      if (towardsEnd && contentSize.height - y < DISTANCE * listHeight.current) onLoadMore?.();
    },
  };
}
