import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import { Text } from '@/platform/text';

/** So many letters at the end always show: the kind of the file, and often what sets it apart from others. */
const END = 10;
const RIGHT_TO_LEFT = /[\u0590-\u08ff]/;

/** The name of a file in one line, shortened in the middle. Browsers themselves only cut off the end. */
export function FileName({ name, style }: { name: string; style: StyleProp<TextStyle> }) {
  const letters = [...name];
  if (letters.length <= 2 * END || RIGHT_TO_LEFT.test(name)) {
    return (
      <Text numberOfLines={1} ellipsizeMode="middle" style={style}>
        {name}
      </Text>
    );
  }
  // A blank where the two meet would be dropped.
  const [start, end] = [letters.slice(0, -END), letters.slice(-END)].map((part) =>
    part.join('').replace(/^ | $/g, '\u00a0'),
  );
  return (
    <View style={styles.row}>
      <Text numberOfLines={1} style={[style, styles.start]}>
        {start}
      </Text>
      <Text numberOfLines={1} style={[style, styles.end]}>
        {end}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: 'row' }, start: { flexShrink: 1 }, end: { flexShrink: 0 } });
