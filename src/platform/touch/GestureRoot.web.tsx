import { StyleSheet, View, type ViewProps } from 'react-native';

/** In the browser gestures need no root, and the library that makes them is heavy. */
export function GestureRoot({ style, ...props }: ViewProps) {
  return <View {...props} style={[styles.fill, style]} />;
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
