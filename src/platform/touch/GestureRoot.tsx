import { StyleSheet, type ViewProps } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';

/** Gestures work only inside one of these. */
export function GestureRoot({ style, ...props }: ViewProps) {
  return <GestureHandlerRootView {...props} style={[styles.fill, style]} />;
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
