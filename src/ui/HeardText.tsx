import { StyleSheet } from 'react-native';
import { Text } from '@/platform/text';

/** Out of sight, for screen readers: what others see by a place, a colour or a picture. */
export function HeardText({ children }: { children: string }) {
  return <Text style={styles.text}>{children}</Text>;
}

const styles = StyleSheet.create({
  // Nobody wants it in what they copy.
  text: { position: 'absolute', width: 1, height: 1, overflow: 'hidden', userSelect: 'none' },
});
