import { useCallback, useEffect, useRef, useState } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent, ScrollView } from 'react-native';

type Paging = {
  count: number;
  /** Of one page, with the gap behind it. */
  pageWidth: number;
  initialPage?: number;
  onPageSelected?: (page: number) => void;
};

/** The pages of a scroll view that stops at each of them. `scrollProps` go to the scroll view. */
export function usePaging({ count, pageWidth, initialPage = 0, onPageSelected }: Paging) {
  const scroll = useRef<ScrollView>(null);
  const [page, setPage] = useState(initialPage);

  const scrollTo = useCallback(
    (target: number, animated = true) => scroll.current?.scrollTo({ x: target * pageWidth, animated }),
    [pageWidth],
  );

  // The page stays when the window is turned, and the first one may lie further on.
  const shown = useRef(page);
  useEffect(() => {
    shown.current = page;
  }, [page]);
  useEffect(() => {
    if (shown.current > 0) scrollTo(shown.current, false);
  }, [scrollTo]);

  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const next = Math.min(count - 1, Math.max(0, Math.round(nativeEvent.contentOffset.x / pageWidth)));
    if (next === page || count === 0) return;
    setPage(next);
    onPageSelected?.(next);
  };

  const scrollProps = {
    ref: scroll,
    horizontal: true,
    pagingEnabled: true,
    showsHorizontalScrollIndicator: false,
    scrollEventThrottle: 16,
    onScroll,
  };
  return { page, scrollTo, scrollProps };
}
