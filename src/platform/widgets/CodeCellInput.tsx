import { useImperativeHandle, useRef, useState } from 'react';
import { Animated, StyleSheet, TextInput, View } from 'react-native';
import { Text } from '../text';
import type { CodeCellInputProps } from './types';

const SWINGS = [10, -10, 8, -8, 4, 0];

/** One invisible input lies over the cells, so that pasting and the keyboard's suggested code fill them all. */
export function CodeCellInput(props: CodeCellInputProps) {
  const { value, cells, spacing = 8, textStyle, cellStyle, focusedCellStyle, testID, ref } = props;
  const { onChange, onBackspace, onFilled, autoFocus, editable, accessibilityLabel } = props;
  const input = useRef<TextInput>(null);
  const [focused, setFocused] = useState(false);
  const [swing] = useState(() => new Animated.Value(0));
  // East Asian keyboards compose wide digits, and begin anew when the text in the field is changed meanwhile.
  const [typed, setTyped] = useState('');

  useImperativeHandle(ref, () => ({
    focus: () => input.current?.focus(),
    blur: () => input.current?.blur(),
    shake: () => {
      const swings = SWINGS.map((toValue) => Animated.timing(swing, { toValue, duration: 50, useNativeDriver: false }));
      Animated.sequence(swings).start();
    },
  }));

  function handleChange(text: string) {
    setTyped(text);
    const digits = text.normalize('NFKC').replace(/\D/g, '').slice(0, cells);
    if (digits === value) return;
    onChange(digits);
    if (digits.length === cells) onFilled?.(digits);
  }

  const current = Math.min(value.length, cells - 1);
  return (
    <Animated.View style={[styles.row, { gap: spacing, transform: [{ translateX: swing }] }]}>
      {Array.from({ length: cells }, (_, place) => (
        <View key={place} style={[styles.cell, cellStyle, focused && place === current && focusedCellStyle]}>
          <Text style={textStyle}>{value[place] ?? ''}</Text>
        </View>
      ))}
      <TextInput
        ref={input}
        testID={testID}
        accessibilityLabel={accessibilityLabel}
        value={typed.normalize('NFKC') === value ? typed : value}
        onChangeText={handleChange}
        onKeyPress={({ nativeEvent }) => {
          if (nativeEvent.key === 'Backspace') onBackspace?.(value);
        }}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        autoFocus={autoFocus}
        editable={editable}
        keyboardType="number-pad"
        autoComplete="one-time-code"
        caretHidden
        style={styles.input}
      />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  cell: { alignItems: 'center', justifyContent: 'center' },
  input: { position: 'absolute', top: 0, bottom: 0, left: 0, right: 0, opacity: 0, fontSize: 16 },
});
