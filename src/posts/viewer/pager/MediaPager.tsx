import { type ReactNode, type Ref, useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';
import { Animated, StyleSheet, useWindowDimensions, View } from 'react-native';
import { makeGestures, type PagerState } from '@/posts/viewer/pager/gestures';
import type { Size } from '@/posts/viewer/pager/movement';
import { useWheelAndKeys } from '@/posts/viewer/pager/useWheelAndKeys';
import type { Frame } from '@/ui/images/preview-image';
import { useNoClickAfterDrag } from '@/ui/touch/useNoClickAfterDrag';

export type MediaPagerHandle = { flyTo(frame: Frame): void };
export type MediaPagerProps = Pick<PagerState, 'count' | 'closeDistance' | 'onClose' | 'onTap'> & {
  initialPage?: number;
  onPageSelected?: (page: number) => void;
  /** How large the picture of a page is drawn. Nothing for a page that cannot be enlarged. */
  getPictureSize: (page: number, room: Size) => Size | null;
  /** Whoever goes by key needs the buttons, which may be hidden. */
  onKey: () => void;
  renderPage: (page: number, room: Size, isActive: boolean) => ReactNode;
  /** The place in the window that the first picture grows out of. */
  origin?: Frame;
  ref?: Ref<MediaPagerHandle>;
};

/** Pages over the whole screen, one for each file: turned sideways, closed up or down, enlarged with two fingers. */
export function MediaPager(props: MediaPagerProps) {
  const { initialPage = 0, getPictureSize, renderPage, onPageSelected, onKey, origin, ref, ...rest } = props;
  const window = useWindowDimensions();
  const [room, setRoom] = useState<Size>({ width: window.width, height: window.height });
  const [page, setPage] = useState(initialPage);
  const { layer, noteDrag } = useNoClickAfterDrag();

  const onTurn = (next: number) => {
    setPage(next);
    onPageSelected?.(next);
  };
  const picture = getPictureSize(page, room);
  const state: PagerState = { ...rest, ...room, page, picture, onTurn, onDragged: noteDrag };
  const latest = useRef(state);
  useLayoutEffect(() => {
    latest.current = state;
  });

  const [gestures] = useState(() => makeGestures(() => latest.current));
  useEffect(() => gestures.end, [gestures]);
  useImperativeHandle(ref, () => ({ flyTo: gestures.flyTo }), [gestures]);
  const [start] = useState(origin);
  useLayoutEffect(() => {
    if (start) gestures.flyFrom(start);
  }, [gestures, start]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the page stays when the phone is turned
  useLayoutEffect(() => gestures.place(), [gestures, room.width]);
  useWheelAndKeys(layer, { onWheel: gestures.handleWheel, onArrow: gestures.turnBy, onKey });

  const measure = () =>
    layer.current?.measureInWindow((x, y, width, height) =>
      gestures.setCentre({ x: x + width / 2, y: y + height / 2 }),
    );

  const drawn = [page - 1, page, page + 1].filter((index) => index >= 0 && index < props.count);
  return (
    <View
      ref={layer}
      testID="media-pager"
      {...gestures.handlers}
      onTouchStart={measure}
      onLayout={({ nativeEvent: { layout } }) => {
        setRoom({ width: layout.width, height: layout.height });
        measure();
      }}
      style={[styles.pager, ownGestures]}
    >
      <Animated.View style={[styles.row, { transform: gestures.rowTransform }]}>
        {drawn.map((index) => (
          <Animated.View
            key={index}
            aria-hidden={index !== page}
            style={[
              styles.page,
              { ...room, left: index * room.width },
              index === page && picture && { transform: gestures.pictureTransform },
            ]}
          >
            {renderPage(index, room, index === page)}
          </Animated.View>
        ))}
      </Animated.View>
    </View>
  );
}

// The browser would take the movements for scrolling, enlarging the page or marking texts.
const ownGestures: object = { userSelect: 'none', touchAction: 'none' };

const styles = StyleSheet.create({
  pager: { flex: 1, overflow: 'hidden' },
  row: StyleSheet.absoluteFill,
  page: { position: 'absolute', top: 0, alignItems: 'center', justifyContent: 'center' },
});
