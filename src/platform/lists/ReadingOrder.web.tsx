import type { Ref } from 'react';
import { ScrollView, type ScrollViewProps, StyleSheet } from 'react-native';

/**
 * An inverted list hands over its last row first. The page gets the rows as they are read, for the Tab key, for screen
 * readers and for whoever marks a text, and lays them out from its end, so that each keeps the place that the list knows.
 */
export function ReadingOrder({
  children,
  contentContainerStyle,
  ...props
}: ScrollViewProps & { ref?: Ref<ScrollView> }) {
  const { justifyContent } = StyleSheet.flatten(contentContainerStyle) ?? {};
  const start = justifyContent === 'flex-end' ? styles.toEnd : styles.toStart;
  return (
    <ScrollView {...props} contentContainerStyle={[contentContainerStyle, styles.reversed, start]}>
      {Array.isArray(children) ? [...children].reverse() : children}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  reversed: { flexDirection: 'column-reverse' },
  toStart: { justifyContent: 'flex-end' },
  toEnd: { justifyContent: 'flex-start' },
});
