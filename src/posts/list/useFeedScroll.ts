import { useRef } from 'react';
import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent } from 'react-native';

/** So many heights of the list before the last post, more are asked for. */
const LOAD_MORE_DISTANCE = 3.5;

/**
 * Asks for more posts when the user comes near the last one, and while the posts do not fill the list. It asks as often
 * as that holds; the owner of the posts says whether there is anything to load.
 */
export function useFeedScroll(onLoadMore: (() => void) | undefined, hasPosts: boolean) {
  const listHeight = useRef(0);
  const lastOffset = useRef(0);
  return {
    onLayout: ({ nativeEvent }: LayoutChangeEvent) => {
      listHeight.current = nativeEvent.layout.height;
    },
    onContentSizeChange: (_width: number, height: number) => {
      if (listHeight.current && height < listHeight.current && hasPosts) onLoadMore?.();
    },
    onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
      const { y } = nativeEvent.contentOffset;
      if (y <= 0) return;
      const isTowardsLast = lastOffset.current < y;
      lastOffset.current = y;
      const left = nativeEvent.contentSize.height - y;
      if (isTowardsLast && left < LOAD_MORE_DISTANCE * listHeight.current) onLoadMore?.();
    },
  };
}
