import type { ComponentType } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';

type ShareLayerProps = {
  /** Missing when the system has started this process only to share. */
  App?: ComponentType;
  ShareRoot: ComponentType;
  /** Which share is open, if any. A further one begins anew. */
  share: number | null;
};

/** The app, and above it what is shared into it. What is open and written in the app stays as it is. */
export function ShareLayer({ App, ShareRoot, share }: ShareLayerProps) {
  const isOpen = share !== null;
  return (
    <View style={styles.root}>
      {App && (
        <View style={styles.root} aria-hidden={isOpen}>
          <App />
        </View>
      )}
      {isOpen && (
        <View style={styles.over}>
          <StatusBar barStyle="dark-content" />
          <ShareRoot key={share} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  root: { flex: 1 },
  over: { ...StyleSheet.absoluteFill },
});
