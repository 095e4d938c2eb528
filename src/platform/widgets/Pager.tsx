import { Children, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import type { PagerProps } from './types';

const AUTOPLAY_SECONDS = 2.5;

export function Pager(props: PagerProps) {
  const { autoplay, autoplayTimeout = AUTOPLAY_SECONDS, showDots, initialPage = 0, onIndexChanged, ref } = props;
  const { dotColor = 'rgba(0,0,0,.2)', activeDotColor = '#007aff', children, style, testID } = props;
  const pages = Children.toArray(children);
  const scroll = useRef<ScrollView>(null);
  const window = useWindowDimensions();
  const [measured, setMeasured] = useState<number | null>(null);
  const [index, setIndex] = useState(initialPage);
  const width = measured ?? window.width;
  const last = pages.length - 1;

  useImperativeHandle(ref, () => ({ scrollTo }));

  function scrollTo(page: number, animated = true) {
    scroll.current?.scrollTo({ x: page * width, animated });
  }

  // The page stays when the window is turned, and the first one may lie further on.
  const shown = useRef(index);
  useEffect(() => {
    shown.current = index;
  }, [index]);
  useEffect(() => {
    if (shown.current > 0) scroll.current?.scrollTo({ x: shown.current * width, animated: false });
  }, [width]);

  useEffect(() => {
    if (!autoplay || index >= last) return;
    const timer = setTimeout(
      () => scroll.current?.scrollTo({ x: (index + 1) * width, animated: true }),
      autoplayTimeout * 1000,
    );
    return () => clearTimeout(timer);
  }, [autoplay, autoplayTimeout, index, last, width]);

  function handleScroll(x: number) {
    const next = Math.min(last, Math.max(0, Math.round(x / width)));
    if (next === index || last < 0) return;
    setIndex(next);
    onIndexChanged?.(next);
  }

  return (
    <View testID={testID} style={style} onLayout={({ nativeEvent }) => setMeasured(nativeEvent.layout.width || null)}>
      <ScrollView
        ref={scroll}
        horizontal
        pagingEnabled
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        keyboardShouldPersistTaps="handled"
        onScroll={({ nativeEvent }) => handleScroll(nativeEvent.contentOffset.x)}
      >
        {pages.map((page, place) => (
          <View key={place} style={{ width }}>
            {page}
          </View>
        ))}
      </ScrollView>
      {showDots && last > 0 ? (
        <View style={styles.dots} pointerEvents="box-none">
          {pages.map((_, place) => (
            <Pressable
              key={place}
              hitSlop={4}
              accessibilityRole="button"
              accessibilityLabel={`${place + 1} / ${pages.length}`}
              onPress={() => scrollTo(place)}
              style={[styles.dot, { backgroundColor: place === index ? activeDotColor : dotColor }]}
            />
          ))}
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  dots: { position: 'absolute', bottom: 8, left: 0, right: 0, flexDirection: 'row', justifyContent: 'center' },
  dot: { width: 8, height: 8, borderRadius: 4, marginHorizontal: 3 },
});
