import { Modal, Pressable, ScrollView, StyleSheet, useColorScheme, View } from 'react-native';
import { Text } from '../text';
import type { Alert } from './queue';

const colors = {
  light: { card: '#ffffff', title: '#202020', message: '#5f5f5f', answer: '#00809a', destructive: '#d93025' },
  dark: { card: '#2b2b2b', title: '#f2f2f2', message: '#c4c4c4', answer: '#4db9cf', destructive: '#ff8a80' },
};

/** The toolkit's Modal keeps the focus inside and takes Escape before the app does. */
export function AlertDialog({ alert }: { alert: Alert }) {
  const color = colors[useColorScheme() === 'dark' ? 'dark' : 'light'];
  const { buttons } = alert;
  const wayOut = buttons.length === 1 ? buttons[0] : buttons.find(({ style }) => style === 'cancel');
  return (
    <Modal
      transparent
      visible
      aria-label={alert.title || alert.message}
      onRequestClose={() => (wayOut ? alert.press(wayOut) : alert.dismiss())}
    >
      <View style={styles.screen}>
        {/* No button: the focus would begin here and not at the first answer. */}
        <View
          testID="alert-outside"
          style={styles.outside}
          // The click comes last of all that a finger does. Were the alert gone before, what lies beneath would get it.
          {...{ onClick: alert.dismiss }}
        />
        <View testID="alert" role="alert" style={[styles.card, { backgroundColor: color.card }]}>
          {alert.title ? <Text style={[styles.title, { color: color.title }]}>{alert.title}</Text> : null}
          {alert.message ? (
            <ScrollView style={styles.scroll}>
              <Text style={[styles.message, { color: color.message }]}>{alert.message}</Text>
            </ScrollView>
          ) : null}
          <View style={styles.buttons}>
            {buttons.map((button, index) => (
              <Pressable
                key={index}
                testID={`alert-button-${index}`}
                accessibilityRole="button"
                style={styles.button}
                onPress={() => alert.press(button)}
              >
                <Text
                  style={[
                    styles.buttonText,
                    { color: button.style === 'destructive' ? color.destructive : color.answer },
                  ]}
                >
                  {button.text || 'OK'}
                </Text>
              </Pressable>
            ))}
          </View>
        </View>
      </View>
    </Modal>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 32 },
  outside: { ...StyleSheet.absoluteFill, backgroundColor: 'rgba(0, 0, 0, 0.5)' },
  card: { width: '100%', maxWidth: 400, maxHeight: '90%', borderRadius: 8, paddingTop: 24, paddingBottom: 8 },
  title: { fontSize: 18, lineHeight: 24, fontWeight: '700', paddingHorizontal: 24, marginBottom: 8 },
  scroll: { flexGrow: 0, paddingHorizontal: 24 },
  message: { fontSize: 16, lineHeight: 22 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', paddingHorizontal: 8, marginTop: 12 },
  button: { minHeight: 48, minWidth: 64, paddingHorizontal: 16, alignItems: 'center', justifyContent: 'center' },
  buttonText: { fontSize: 16, fontWeight: '500' },
});
