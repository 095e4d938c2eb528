import { useRef, useState } from 'react';
import { type GestureResponderEvent, StyleSheet, View } from 'react-native';
import type { SliderProps } from './types';

const THUMB = 20;
const STEPS = 20;
const DIRECTIONS: { [key: string]: 1 | -1 | undefined } = { ArrowLeft: -1, ArrowDown: -1, ArrowRight: 1, ArrowUp: 1 };

export function Slider(props: SliderProps) {
  const { value, maximum, onSlidingStart, onValueChange, onSlidingComplete, trackHeight = 4 } = props;
  const { trackColor = '#c4c4c4', filledColor = trackColor, thumbStyle, style, accessibilityLabel, testID } = props;
  const [width, setWidth] = useState(0);
  // While the finger is down the thumb follows it, whatever the owner says.
  const [dragged, setDragged] = useState<number | null>(null);
  const start = useRef({ page: 0, at: 0 });
  const size = StyleSheet.flatten(thumbStyle)?.width;
  const thumb = typeof size === 'number' ? size : THUMB;
  const room = Math.max(1, width - thumb);

  const clamp = (next: number) => Math.min(maximum, Math.max(0, next || 0));
  const toValue = (at: number) => clamp(((at - thumb / 2) / room) * maximum);

  function begin({ nativeEvent }: GestureResponderEvent) {
    start.current = { page: nativeEvent.pageX, at: nativeEvent.locationX };
    const next = toValue(nativeEvent.locationX);
    onSlidingStart?.(clamp(value));
    setDragged(next);
    onValueChange?.(next);
  }

  const here = ({ nativeEvent }: GestureResponderEvent) =>
    toValue(start.current.at + nativeEvent.pageX - start.current.page);

  function move(event: GestureResponderEvent) {
    const next = here(event);
    setDragged(next);
    onValueChange?.(next);
  }

  function end(event: GestureResponderEvent) {
    setDragged(null);
    onSlidingComplete?.(here(event));
  }

  function step(direction: 1 | -1) {
    // Owners may tell whole numbers only, on which a smaller step would come to nothing.
    const next = clamp(value + direction * Math.max(1, maximum / STEPS));
    onSlidingStart?.(clamp(value));
    onValueChange?.(next);
    onSlidingComplete?.(next);
  }

  // The toolkit's type for views leaves this out.
  const byKey: object = {
    onKeyDown: (event: { key: string; preventDefault(): void }) => {
      const direction = DIRECTIONS[event.key];
      if (!direction) return;
      event.preventDefault();
      step(direction);
    },
  };

  const part = maximum > 0 ? clamp(dragged ?? value) / maximum : 0;
  return (
    <View
      {...byKey}
      testID={testID}
      accessible
      accessibilityLabel={accessibilityLabel}
      tabIndex={0}
      accessibilityRole="adjustable"
      aria-valuemin={0}
      aria-valuemax={Math.round(maximum)}
      aria-valuenow={Math.round(part * maximum)}
      accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
      onAccessibilityAction={({ nativeEvent }) => step(nativeEvent.actionName === 'increment' ? 1 : -1)}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      onStartShouldSetResponder={() => true}
      onResponderTerminationRequest={() => false}
      onResponderGrant={begin}
      onResponderMove={move}
      onResponderRelease={end}
      onResponderTerminate={end}
      style={[styles.slider, { minHeight: thumb }, style]}
    >
      <View pointerEvents="none" style={[styles.track, { height: trackHeight, backgroundColor: trackColor }]}>
        <View
          style={{ width: part * room + thumb / 2, height: trackHeight, borderRadius: 1, backgroundColor: filledColor }}
        />
      </View>
      <View
        pointerEvents="none"
        style={[
          styles.thumb,
          { width: thumb, height: thumb, borderRadius: thumb / 2 },
          thumbStyle,
          { left: part * room },
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  slider: { justifyContent: 'center' },
  track: { borderRadius: 1, overflow: 'hidden' },
  thumb: { position: 'absolute', backgroundColor: '#fff' },
});
