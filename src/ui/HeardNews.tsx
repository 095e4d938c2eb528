import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

/** Out of sight, for screen readers, which say what comes into it. */
export const HeardNews = ({ testID, children }: { testID?: string; children: ReactNode }) => (
  <View testID={testID} aria-live="polite" style={styles.place}>
    {children}
  </View>
);

const styles = StyleSheet.create({ place: { position: 'absolute', width: 1, height: 1, overflow: 'hidden' } });
