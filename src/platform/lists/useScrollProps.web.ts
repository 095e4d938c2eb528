import { useCallback, useEffect, useRef } from 'react';
import {
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  type ScrollViewProps,
  StyleSheet,
} from 'react-native';
import { keepAnchor } from './anchor.web';

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;

const restTime = 150;

/** The browser's lists report scrolling, but not who scrolls nor when it has ended. */
export function useScrollProps<T extends object>(props: T): T {
  const given: ScrollViewProps & { inverted?: boolean | null } = props;
  const latest = useRef(given);
  useEffect(() => {
    latest.current = given;
  });

  const state = useRef({
    scroller: undefined as HTMLElement | undefined,
    detach: () => {},
    touched: false,
    dragging: false,
    last: undefined as ScrollEvent | undefined,
    rest: undefined as ReturnType<typeof setTimeout> | undefined,
  }).current;

  const waitForRest = useCallback(() => {
    clearTimeout(state.rest);
    state.rest = setTimeout(() => {
      state.rest = undefined;
      state.touched = false;
      state.dragging = false;
      if (state.last) latest.current.onMomentumScrollEnd?.(state.last);
    }, restTime);
  }, [state]);

  useEffect(
    () => () => {
      state.detach();
      clearTimeout(state.rest);
      state.scroller = undefined;
    },
    [state],
  );

  const onLayout = useCallback(
    (event: LayoutChangeEvent) => {
      latest.current.onLayout?.(event);
      // In the browser this is the element itself.
      const scroller: unknown = Reflect.get(event.nativeEvent, 'target');
      if (!(scroller instanceof HTMLElement) || scroller === state.scroller) return;
      state.detach();
      state.scroller = scroller;
      const touch = ({ type }: Event) => {
        // Whoever has clicked has let go again. What moves the list afterwards is the app.
        state.touched = type !== 'click';
        // The list may hold back what it tells of this scrolling until the one before, which was the app's, has ended.
        if (state.rest && !state.dragging) waitForRest();
        // At its end the list does not move any more, and nothing would tell that somebody pulls on.
        const isPulled = type === 'wheel' || type === 'touchmove';
        const isAtEnd = scroller.scrollTop + scroller.clientHeight >= scroller.scrollHeight - 1;
        if (isPulled && isAtEnd && !state.dragging) scroller.dispatchEvent(new Event('scroll'));
      };
      const gestures = ['wheel', 'touchmove', 'mousedown', 'keydown', 'click'] as const;
      for (const gesture of gestures) scroller.addEventListener(gesture, touch, { passive: true });
      // What lies over the ends of the list, as a cover or a round button does, hides nothing that the Tab key reaches.
      const { paddingTop, paddingBottom } = StyleSheet.flatten(latest.current.contentContainerStyle) ?? {};
      scroller.style.scrollPadding = `${Number(paddingTop) || 0}px 0 ${Number(paddingBottom) || 0}px`;
      const { inverted } = latest.current;
      const release = keepAnchor(scroller, () => latest.current.maintainVisibleContentPosition, inverted === true);
      state.detach = () => {
        release();
        for (const gesture of gestures) scroller.removeEventListener(gesture, touch);
      };
    },
    [state, waitForRest],
  );

  const onScroll = useCallback(
    (event: ScrollEvent) => {
      latest.current.onScroll?.(event);
      if (state.touched && !state.dragging) {
        state.dragging = true;
        latest.current.onScrollBeginDrag?.(event);
      }
      // The event reads the position when it is asked, so the last one serves for the end too.
      state.last = event;
      waitForRest();
    },
    [state, waitForRest],
  );

  return { ...props, onLayout, onScroll, scrollEventThrottle: given.scrollEventThrottle ?? 16 };
}
