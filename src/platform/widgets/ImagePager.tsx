import { useEffect, useRef, useState } from 'react';
import { PanResponder, Pressable, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import type { ImagePagerProps } from './types';
import { usePaging } from './usePaging';

const DOUBLE_TAP = 300;
const VERTICAL_SWIPE = 40;

export function ImagePager<T>(props: ImagePagerProps<T>) {
  const { items, initialPage = 0, pageMargin = 0, renderImage, renderOther, style } = props;
  const { onPageSelected, onSingleTapConfirmed, onSwipedVertical } = props;
  const size = useWindowDimensions();
  const pageWidth = size.width + pageMargin;
  const { page, scrollProps } = usePaging({ count: items.length, pageWidth, initialPage, onPageSelected });

  const swiped = useRef(onSwipedVertical);
  useEffect(() => {
    swiped.current = onSwipedVertical;
  });
  const swipedAt = useRef(0);
  const [responder] = useState(() =>
    PanResponder.create({
      onMoveShouldSetPanResponder: (_, { dx, dy }) => Math.abs(dy) > 20 && Math.abs(dy) > Math.abs(dx) * 2,
      onPanResponderRelease: (_, { dy }) => {
        swipedAt.current = Date.now();
        if (Math.abs(dy) > VERTICAL_SWIPE) swiped.current?.({ dy });
      },
    }),
  );

  const tap = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(tap.current), []);
  function handleTap() {
    // The browser tells of a click at the end of a swipe too.
    if (Date.now() - swipedAt.current < 100) return;
    if (tap.current !== undefined) {
      clearTimeout(tap.current);
      tap.current = undefined;
      return;
    }
    tap.current = setTimeout(() => {
      tap.current = undefined;
      onSingleTapConfirmed?.();
    }, DOUBLE_TAP);
  }

  return (
    <View style={[styles.pager, ownGestures, style]} {...responder.panHandlers}>
      <ScrollView {...scrollProps} style={{ width: pageWidth }}>
        {items.map((item, index) => (
          <View key={index} style={{ width: pageWidth, paddingRight: pageMargin }}>
            {Math.abs(index - page) <= 1 ? (
              <Pressable onPress={handleTap} style={styles.page}>
                {renderImage(item, index, size) ?? renderOther?.(item, index)}
              </Pressable>
            ) : null}
          </View>
        ))}
      </ScrollView>
    </View>
  );
}

// Leaves the up and down movement to the pager, which the browser would otherwise take for selecting or scrolling.
const ownGestures: object = { userSelect: 'none', touchAction: 'pan-x' };

const styles = StyleSheet.create({
  pager: { flex: 1, overflow: 'hidden' },
  page: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
