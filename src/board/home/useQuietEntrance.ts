import { useRef, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';

/**
 * When something that comes late may take its place above the posts: before there are any, or else once that place has
 * been scrolled out of sight. The posts would slip away under the finger of whoever reads at the top.
 */
export function useQuietEntrance(isReady: boolean, hasPosts: boolean) {
  const [isIn, setIsIn] = useState(false);
  const height = useRef(0);
  if (isReady && !hasPosts && !isIn) setIsIn(true);
  return {
    isIn,
    /** Whether it has to be told of scrolling. */
    isWaiting: isReady && !isIn,
    onLayout: ({ nativeEvent }: LayoutChangeEvent) => {
      height.current = nativeEvent.layout.height;
    },
    onScroll: (offset: number) => {
      if (height.current && offset > height.current) setIsIn(true);
    },
  };
}
