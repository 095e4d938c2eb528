import { useEffect, useId, useImperativeHandle, useMemo, useRef, useState } from 'react';
import {
  Animated,
  Easing,
  type NativeScrollEvent,
  Pressable,
  type ScrollView,
  StyleSheet,
  useWindowDimensions,
  View,
} from 'react-native';
import {
  NativeViewGestureHandler,
  PanGestureHandler,
  type PanGestureHandlerProps,
  type PanGestureHandlerStateChangeEvent,
  State,
  TapGestureHandler,
} from 'react-native-gesture-handler';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useIntl } from '@/i18n/IntlProvider';
import { runAnimation } from '@/platform/animation';
import { hasNotch, select } from '@/platform/device';
import { haptic } from '@/platform/touch';
import { readingColumn } from '@/ui/layout/columns';
import { PanelScrollView } from '@/ui/sheets/PanelScrollView';
import type { SlideUpPanelProps } from '@/ui/sheets/SlideUpPanel';
import { BOTTOM_MARGIN, getSnapPoints, getTarget } from '@/ui/sheets/snap';
import { inBrowser } from '@/ui/touch/environment';
import { focusInPlace } from '@/ui/touch/focus';
import { useNoClickAfterDrag } from '@/ui/touch/useNoClickAfterDrag';

const BACKDROP_OPACITY = 0.7;
const SLIDE_TIME = 200;
const DEFAULT_MARGIN = select({ android: 44, ios: hasNotch ? 84 : 64 }) ?? 44;
const useNativeDriver = !inBrowser;

const isNearEnd = ({ contentOffset, contentSize, layoutMeasurement }: NativeScrollEvent): boolean =>
  contentOffset.y + 2 * layoutMeasurement.height > contentSize.height;

export function Panel({
  children,
  theme,
  containerHeight: givenHeight,
  marginFromTop = DEFAULT_MARGIN,
  initialPosition = 0.5,
  headerHeight = 0,
  header,
  allowStayMiddle = true,
  onRequestClose,
  onNearEnd,
  ref,
}: SlideUpPanelProps) {
  const intl = useIntl();
  const window = useWindowDimensions();
  const containerHeight = givenHeight || window.height;
  const { top: topInset, bottom: bottomInset } = useSafeAreaInsets();
  const [points] = useState(() =>
    getSnapPoints({ containerHeight, topInset, marginFromTop, headerHeight, initialPosition }),
  );
  const [top, middle, bottom] = points;
  const [lastSnap, setLastSnap] = useState(middle);

  const dialog = useRef<View>(null);
  const scroll = useRef<ScrollView>(null);
  const master = useRef<TapGestureHandler>(null);
  const headerScroll = useRef<NativeViewGestureHandler>(null);
  const contentDrag = useRef<PanGestureHandler>(null);
  const scrolled = useRef(0);
  const { layer, noteDrag } = useNoClickAfterDrag();

  const [{ resting, drag, offset, position, shade }] = useState(() => {
    const values = { resting: new Animated.Value(bottom), drag: new Animated.Value(0), offset: new Animated.Value(0) };
    const free = Animated.subtract(Animated.add(values.resting, values.drag), values.offset);
    const range = { inputRange: [top, bottom], extrapolate: 'clamp' as const };
    return {
      ...values,
      position: free.interpolate({ ...range, outputRange: [top, bottom] }),
      shade: free.interpolate({ ...range, outputRange: [BACKDROP_OPACITY, 0] }),
    };
  });

  const slide = useMemo(() => {
    const easing = Easing.inOut(Easing.sin);
    return (toValue: number) => Animated.timing(resting, { toValue, duration: SLIDE_TIME, easing, useNativeDriver });
  }, [resting]);

  useEffect(() => {
    haptic();
    slide(middle).start();
    // The keyboard and screen readers go on from here and not from the screen below.
    focusInPlace(dialog.current);
  }, [slide, middle]);

  useEffect(() => {
    const element: unknown = layer.current;
    if (!inBrowser || !(element instanceof HTMLElement)) return;
    // An alert above the panel hands the focus back to it, and the browser would bring its lower end into view.
    const stay = ({ target }: FocusEvent) => {
      if (!Object.is(target, dialog.current)) return;
      requestAnimationFrame(() => {
        element.scrollTop = 0;
      });
    };
    element.addEventListener('focusin', stay);
    return () => element.removeEventListener('focusin', stay);
  }, [layer]);

  const headerId = useId();
  const isClosing = useRef(false);
  // Other options pass under the pointer then.
  const [isSlidingOut, setSlidingOut] = useState(false);
  const closeWithAnimation = (argument?: unknown) => {
    if (isClosing.current) return;
    isClosing.current = true;
    setSlidingOut(true);
    void runAnimation(slide(bottom), SLIDE_TIME).then(() => onRequestClose?.(argument));
  };
  const scrollToTop = () => scroll.current?.scrollTo({ x: 0, y: 0, animated: false });
  useImperativeHandle(ref, () => ({ closeWithAnimation, scrollToTop }));

  const registerOffset = (value: number) => {
    scrolled.current = value;
    offset.setValue(value);
  };

  const handleStateChange = ({ nativeEvent }: PanGestureHandlerStateChangeEvent) => {
    if (nativeEvent.oldState !== State.ACTIVE) return;
    const { translationY: translation, velocityY } = nativeEvent;
    const released = lastSnap + translation - scrolled.current;
    // The drag becomes part of the place, so that the panel does not jump.
    resting.setValue(Math.min(Math.max(released, top), bottom));
    drag.setValue(0);
    registerOffset(0);
    noteDrag();

    // A movement that the system took over decides nothing.
    const ended = nativeEvent.state === State.END;
    const target = ended ? getTarget(points, { translation, released, lastSnap, allowStayMiddle }) : lastSnap;
    if (target === bottom) {
      closeWithAnimation();
      return;
    }
    const spring = { toValue: target, velocity: velocityY, tension: 68, friction: 12, useNativeDriver };
    Animated.spring(resting, spring).start();
    if (!ended) return;
    setLastSnap(target);
    if (translation > 0 && target !== top) scrollToTop();
  };

  const handleHeaderStateChange = (event: PanGestureHandlerStateChangeEvent) => {
    if (event.nativeEvent.oldState === State.BEGAN) registerOffset(0);
    handleStateChange(event);
  };

  const dragProps: PanGestureHandlerProps = {
    simultaneousHandlers: [master],
    waitFor: headerScroll,
    shouldCancelWhenOutside: false,
    activeOffsetY: [-5, 5],
    onGestureEvent: Animated.event([{ nativeEvent: { translationY: drag } }], { useNativeDriver }),
    onHandlerStateChange: handleStateChange,
  };
  const shownHeader = header?.((scrollView) => (
    <NativeViewGestureHandler ref={headerScroll}>{scrollView}</NativeViewGestureHandler>
  ));

  return (
    <TapGestureHandler ref={master} maxDurationMs={100000} maxDeltaY={Math.max(0, lastSnap - top)}>
      <View ref={layer} style={styles.layer}>
        <PanGestureHandler {...dragProps}>
          <Animated.View style={[styles.fill, { backgroundColor: theme.colors.overlay, opacity: shade }]}>
            <Pressable
              onPress={() => closeWithAnimation()}
              accessibilityRole="button"
              accessibilityLabel={intl.formatMessage({ id: 'close' })}
              style={styles.fill}
              testID="panel-backdrop"
            />
          </Animated.View>
        </PanGestureHandler>
        <Animated.View
          ref={dialog}
          role="dialog"
          aria-modal
          aria-labelledby={shownHeader ? headerId : undefined}
          aria-label={shownHeader ? undefined : intl.formatMessage({ id: 'referral.action.more' })}
          tabIndex={-1}
          style={[styles.fill, styles.panel, isSlidingOut && styles.leaving, { transform: [{ translateY: position }] }]}
        >
          {shownHeader ? (
            <PanGestureHandler {...dragProps} onHandlerStateChange={handleHeaderStateChange}>
              <Animated.View id={headerId} style={readingColumn}>
                {shownHeader}
              </Animated.View>
            </PanGestureHandler>
          ) : null}
          <PanGestureHandler {...dragProps} ref={contentDrag}>
            <Animated.View
              style={[styles.content, { backgroundColor: theme.colors.layoutBottom }, !shownHeader && styles.corners]}
            >
              <PanelScrollView
                ref={scroll}
                master={master}
                drag={contentDrag}
                hiddenHeight={Math.max(0, lastSnap - top)}
                onDragStart={registerOffset}
                onScroll={onNearEnd && ((event) => isNearEnd(event) && onNearEnd())}
                style={{ marginBottom: top + BOTTOM_MARGIN }}
              >
                {children}
                <View style={{ height: bottomInset }} />
              </PanelScrollView>
            </Animated.View>
          </PanGestureHandler>
        </Animated.View>
      </View>
    </TapGestureHandler>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, overflow: 'hidden' },
  fill: StyleSheet.absoluteFill,
  panel: { pointerEvents: 'box-none', outlineStyle: 'solid', outlineWidth: 0 },
  leaving: { pointerEvents: 'none' },
  content: { ...readingColumn, flex: 1, overflow: 'hidden' },
  corners: { borderTopLeftRadius: 2, borderTopRightRadius: 2 },
});
