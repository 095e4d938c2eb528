import { useRef } from 'react';
import { Animated, type GestureResponderEvent, Pressable } from 'react-native';
import type { FeedbackTouchableProps } from './types';

const panDistance = 10;
/** A finger that has rested so long without moving is not about to scroll. */
const surelyHeld = 400;

/** Fades a little under the finger. */
export function FeedbackTouchable({
  onPress,
  onLongPress,
  delayLongPress = 500,
  cancelOnPanning = true,
  disabled,
  style,
  children,
  ...rest
}: FeedbackTouchableProps) {
  const opacity = useRef(new Animated.Value(1)).current;
  const start = useRef({ x: 0, y: 0, time: Number.POSITIVE_INFINITY });
  const panned = useRef(false);

  const fadeTo = (toValue: number) =>
    Animated.timing(opacity, { toValue, duration: 100, useNativeDriver: false }).start();

  const pressIn = ({ nativeEvent }: GestureResponderEvent) => {
    start.current = { x: nativeEvent.pageX, y: nativeEvent.pageY, time: nativeEvent.timestamp };
    panned.current = false;
    fadeTo(0.6);
  };

  const watchPan = ({ nativeEvent }: GestureResponderEvent) => {
    if (!cancelOnPanning || panned.current) return;
    if (Math.hypot(nativeEvent.pageX - start.current.x, nativeEvent.pageY - start.current.y) > panDistance) {
      panned.current = true;
      fadeTo(1);
    }
  };

  // A click without a finger (keyboard, screen reader) has no press-in that would clear an earlier touch.
  const unlessPanned = (act?: () => void) => () => {
    if (!panned.current) act?.();
    panned.current = false;
    start.current.time = Number.POSITIVE_INFINITY;
  };
  // By the time of the touch itself: a busy phone gets round to it late.
  const press = ({ nativeEvent }: GestureResponderEvent) => {
    const isHeld = onLongPress && nativeEvent.timestamp - start.current.time >= delayLongPress;
    unlessPanned(isHeld ? onLongPress : onPress)();
  };

  return (
    <Pressable
      {...rest}
      accessibilityRole="button"
      delayLongPress={Math.max(delayLongPress, surelyHeld)}
      disabled={disabled}
      onPressIn={pressIn}
      onPressOut={() => fadeTo(1)}
      onPressMove={watchPan}
      onPress={press}
      onLongPress={onLongPress && unlessPanned(onLongPress)}
    >
      <Animated.View style={[style, { opacity }]}>{children}</Animated.View>
    </Pressable>
  );
}
