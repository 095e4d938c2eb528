import { useEffect, useRef, useState } from 'react';
import { PanResponder, StyleSheet, View } from 'react-native';
import type { TabRoute, TabViewProps } from './types';

const SWIPE = 50;

/** Scenes mount when they are first opened and then keep their state and scroll position. */
export function TabView<R extends TabRoute>(props: TabViewProps<R>) {
  const { navigationState, renderScene, renderTabBar, onIndexChange, style } = props;
  const { index, routes } = navigationState;
  const [opened, setOpened] = useState<string[]>([]);
  const active = routes[index]?.key;
  if (active !== undefined && !opened.includes(active)) setOpened([...opened, active]);

  const latest = useRef({ index, count: routes.length, onIndexChange });
  useEffect(() => {
    latest.current = { index, count: routes.length, onIndexChange };
  });

  const jumpTo = (key: string) => {
    const next = routes.findIndex((route) => route.key === key);
    if (next >= 0 && next !== index) onIndexChange(next);
  };

  const [responder] = useState(() =>
    PanResponder.create({
      onMoveShouldSetPanResponder: (_, { dx, dy }) => Math.abs(dx) > 20 && Math.abs(dx) > Math.abs(dy) * 2,
      onPanResponderRelease: (_, { dx }) => {
        const { index: from, count, onIndexChange: change } = latest.current;
        const next = from + (dx < -SWIPE ? 1 : dx > SWIPE ? -1 : 0);
        if (next !== from && next >= 0 && next < count) change(next);
      },
    }),
  );

  return (
    <View style={[styles.view, style]}>
      {renderTabBar?.({ navigationState, jumpTo })}
      <View style={styles.scenes} {...responder.panHandlers}>
        {routes
          .filter((route) => route.key === active || opened.includes(route.key))
          .map((route) => (
            <View
              key={route.key}
              aria-hidden={route.key !== active}
              pointerEvents={route.key === active ? 'auto' : 'none'}
              style={[StyleSheet.absoluteFill, route.key !== active && hidden]}
            >
              {renderScene({ route, jumpTo })}
            </View>
          ))}
      </View>
    </View>
  );
}

// The browser's own way to hide: it keeps the scroll position and takes the scene out of the reading order.
const hidden: object = { opacity: 0, visibility: 'hidden' };

const styles = StyleSheet.create({
  view: { flex: 1 },
  scenes: { flex: 1, overflow: 'hidden' },
});
