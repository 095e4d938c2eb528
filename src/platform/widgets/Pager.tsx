import { Children, useEffect, useImperativeHandle, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import type { PagerProps } from './types';
import { useMouseDrag } from './useMouseDrag';
import { usePaging } from './usePaging';

const AUTOPLAY_SECONDS = 2.5;

export function Pager(props: PagerProps) {
  const { autoplay, autoplayTimeout = AUTOPLAY_SECONDS, showDots, initialPage = 0, onIndexChanged, ref } = props;
  const { dotColor = 'rgba(0,0,0,.2)', activeDotColor = '#007aff', children, style, testID } = props;
  const pages = Children.toArray(children);
  const window = useWindowDimensions();
  const [measured, setMeasured] = useState<number | null>(null);
  const width = measured ?? window.width;
  const count = pages.length;
  const {
    page: index,
    scrollTo,
    scrollProps,
  } = usePaging({ count, pageWidth: width, initialPage, onPageSelected: onIndexChanged });
  useImperativeHandle(ref, () => ({ scrollTo }), [scrollTo]);
  const view = useMouseDrag((step) => scrollTo(index + step));

  useEffect(() => {
    if (!autoplay || index >= count - 1) return;
    const timer = setTimeout(() => scrollTo(index + 1), autoplayTimeout * 1000);
    return () => clearTimeout(timer);
  }, [autoplay, autoplayTimeout, index, count, scrollTo]);

  return (
    <View
      ref={view}
      testID={testID}
      style={style}
      onLayout={({ nativeEvent }) => setMeasured(nativeEvent.layout.width || null)}
    >
      <ScrollView {...scrollProps} keyboardShouldPersistTaps="handled">
        {pages.map((page, place) => (
          <View key={place} style={{ width }}>
            {page}
          </View>
        ))}
      </ScrollView>
      {showDots && count > 1 ? (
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
  dots: { position: 'absolute', bottom: 4, left: 0, right: 0, flexDirection: 'row', justifyContent: 'center' },
  dot: { width: 8, height: 8, borderRadius: 4, marginHorizontal: 3 },
});
