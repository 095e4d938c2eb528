import { cloneElement, isValidElement, type ReactNode, useEffect, useRef, useState } from 'react';
import { ActivityIndicator, Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Text } from '../text';
import type { RefreshControlProps } from './types';

/** A ScrollView puts itself inside and hands its own style on. */
type InsideProps = RefreshControlProps & { style?: StyleProp<ViewStyle>; children?: ReactNode };

const pullDistance = 70;
const wheelDistance = 300;
const EDGE = 12;

export function RefreshControl(props: InsideProps) {
  const { refreshing, onRefresh, tintColor, label, inverted = false, progressViewOffset = 0, style, children } = props;
  const box = useRef<View>(null);
  const [pulled, setPulled] = useState(0);
  const [focused, setFocused] = useState(false);
  const latest = useRef({ refreshing, onRefresh });
  useEffect(() => {
    latest.current = { refreshing, onRefresh };
  });

  const { transform: _transform, padding: _padding, ...outer } = StyleSheet.flatten(style) ?? {};

  useEffect(() => {
    const element: unknown = box.current;
    const scroller = element instanceof HTMLElement ? element.firstElementChild : null;
    if (!(scroller instanceof HTMLElement)) return;
    return listenForPull(scroller, inverted ? -1 : 1, {
      pull: setPulled,
      release: () => !latest.current.refreshing && latest.current.onRefresh?.(),
    });
  }, [inverted]);

  const edge = inverted ? { bottom: EDGE } : { top: EDGE + progressViewOffset };
  const list = isValidElement<{ style?: StyleProp<ViewStyle> }>(children)
    ? cloneElement(children, { style: [children.props.style, styles.list] })
    : children;

  return (
    <View ref={box} style={outer}>
      {list}
      {(refreshing || pulled > 0) && (
        <View style={[styles.indicator, edge, { opacity: refreshing ? 1 : Math.min(1, pulled / pullDistance) }]}>
          <ActivityIndicator color={tintColor} animating={refreshing || pulled >= pullDistance} />
        </View>
      )}
      {onRefresh && (
        <Pressable
          testID="refresh"
          accessibilityRole="button"
          aria-label={label}
          onFocus={() => setFocused(true)}
          onBlur={() => setFocused(false)}
          // Disabled it would lose the focus, and not be told of that.
          onPress={() => !refreshing && onRefresh()}
          style={[styles.button, edge, focused && styles.buttonFocused]}
        >
          <Text style={styles.label}>{label}</Text>
        </Pressable>
      )}
    </View>
  );
}

type Pull = { pull(distance: number): void; release(): void };

/** Only a movement that begins at the start of the list pulls it. */
function listenForPull(scroller: HTMLElement, direction: 1 | -1, { pull, release }: Pull): () => void {
  let start: number | undefined;
  let distance = 0;
  let wheeled = 0;
  let wheelRest: ReturnType<typeof setTimeout> | undefined;

  const touchStart = ({ touches }: TouchEvent) => {
    start = scroller.scrollTop <= 0 ? touches[0]?.clientY : undefined;
  };
  const touchMove = ({ touches }: TouchEvent) => {
    const y = touches[0]?.clientY;
    if (start === undefined || y === undefined) return;
    const next = scroller.scrollTop <= 0 ? Math.max(0, ((y - start) * direction) / 2) : 0;
    if (next !== distance) pull(next);
    distance = next;
  };
  const touchEnd = () => {
    if (distance >= pullDistance) release();
    if (distance > 0) pull(0);
    start = undefined;
    distance = 0;
  };
  const wheel = ({ deltaY }: WheelEvent) => {
    // The last turns of a long way up do not count: the wheel must have rested at the start.
    const atStart = scroller.scrollTop <= 0;
    clearTimeout(wheelRest);
    wheelRest = setTimeout(() => {
      wheeled = scroller.scrollTop <= 0 ? 0 : Number.NaN;
    }, 200);
    if (!atStart) wheeled = Number.NaN;
    else if (deltaY * direction < 0) wheeled += Math.abs(deltaY);
    if (wheeled >= wheelDistance) {
      wheeled = Number.NaN;
      release();
    }
  };

  scroller.addEventListener('touchstart', touchStart, { passive: true });
  scroller.addEventListener('touchmove', touchMove, { passive: true });
  scroller.addEventListener('touchend', touchEnd);
  scroller.addEventListener('touchcancel', touchEnd);
  scroller.addEventListener('wheel', wheel, { passive: true });
  // Else the browser pulls the whole page.
  scroller.style.setProperty('overscroll-behavior-y', 'contain');
  return () => {
    clearTimeout(wheelRest);
    scroller.removeEventListener('touchstart', touchStart);
    scroller.removeEventListener('touchmove', touchMove);
    scroller.removeEventListener('touchend', touchEnd);
    scroller.removeEventListener('touchcancel', touchEnd);
    scroller.removeEventListener('wheel', wheel);
  };
}

const styles = StyleSheet.create({
  // The box around it has the place and the size that the caller gave to the list.
  list: { flexGrow: 1, flexShrink: 1, flexBasis: 'auto', margin: 0, width: 'auto', height: 'auto', opacity: 1 },
  indicator: {
    position: 'absolute',
    alignSelf: 'center',
    padding: 8,
    borderRadius: 20,
    backgroundColor: 'rgba(128, 128, 128, 0.15)',
    pointerEvents: 'none',
  },
  // Out of the way of fingers, there for the keyboard and screen readers.
  button: { position: 'absolute', alignSelf: 'center', width: 1, height: 1, overflow: 'hidden' },
  buttonFocused: {
    width: 'auto',
    height: 36,
    borderRadius: 18,
    paddingHorizontal: 16,
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.75)',
  },
  label: { color: '#fff', fontSize: 14 },
});
