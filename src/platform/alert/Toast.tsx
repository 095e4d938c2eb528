import { StyleSheet, View } from 'react-native';
import { Text } from '../text';

export function Toast({ text }: { text: string }) {
  return (
    <View style={[styles.place, fixed]}>
      <View testID="toast" role="status" style={styles.toast}>
        <Text style={styles.text}>{text}</Text>
      </View>
    </View>
  );
}

// Stays in the window wherever the page stands. The toolkit's types do not know the value.
const fixed: object = { position: 'fixed' };

const styles = StyleSheet.create({
  place: { left: 0, right: 0, bottom: 80, zIndex: 100_000, alignItems: 'center', pointerEvents: 'none' },
  toast: { maxWidth: '80%', borderRadius: 20, paddingHorizontal: 20, paddingVertical: 10, backgroundColor: '#323232' },
  text: { color: '#ffffff', fontSize: 14, lineHeight: 20, textAlign: 'center' },
});
