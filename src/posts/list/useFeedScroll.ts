import { useCallback, useRef } from 'react';
import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent } from 'react-native';

/** So many heights of the list before the last post, more are asked for. */
const LOAD_MORE_DISTANCE = 3.5;

/**
 * Asks for more posts when the user comes near the last one, and while the posts do not fill the list. It asks as often
 * as that holds; the owner of the posts says whether there is anything to load.
 */
export function useFeedScroll(onLoadMore: (() => void) | undefined, hasPosts: boolean, rowCount = 0) {
  const listHeight = useRef(0);
  const contentHeight = useRef(Number.POSITIVE_INFINITY);
  const lastOffset = useRef(0);
  const drawnRows = useRef(0);
  // Either height can be known first: a browser tells of the rows before it tells of the list.
  const fill = () => {
    if (listHeight.current && contentHeight.current < listHeight.current && hasPosts) onLoadMore?.();
  };
  return {
    /** Call it for each row that is drawn: a list has no height yet for those that it has not come to. */
    onRow: useCallback((index: number) => {
      drawnRows.current = Math.max(drawnRows.current, index + 1);
    }, []),
    getDrawnRows: () => drawnRows.current,
    onLayout: ({ nativeEvent }: LayoutChangeEvent) => {
      listHeight.current = nativeEvent.layout.height;
      fill();
    },
    onContentSizeChange: (_width: number, height: number) => {
      contentHeight.current = height;
      fill();
    },
    onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
      const { y } = nativeEvent.contentOffset;
      if (y <= 0) return;
      // At the very end nothing moves any more.
      const isTowardsLast = lastOffset.current <= y;
      lastOffset.current = y;
      const { height } = nativeEvent.contentSize;
      const drawn = drawnRows.current;
      const notDrawn = drawn && rowCount > drawn ? ((rowCount - drawn) * height) / drawn : 0;
      if (isTowardsLast && height - y + notDrawn < LOAD_MORE_DISTANCE * listHeight.current) onLoadMore?.();
    },
  };
}
