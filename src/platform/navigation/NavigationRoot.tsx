import { useEffect, useSyncExternalStore } from 'react';
import { AccessibilityInfo, Pressable, StatusBar, StyleSheet, useWindowDimensions, View } from 'react-native';
import { initialWindowMetrics, SafeAreaProvider, useSafeAreaInsets } from 'react-native-safe-area-context';
import { onBackPress } from '../backButton';
import { BottomTabs } from './BottomTabs';
import { barHeights, closeWindow, goBack, isMenuOpen, launch, optionsOf, showMenu, tabsOptions } from './commands';
import { attachHost, getScene, getVersion, layers, refresh, setReducedMotion, settle, subscribe } from './drawing';
import { Frame, OverlayFrame } from './Frame';
import { lockOrientation } from './orientation';
import { Registered } from './Registered';
import { registryChanged } from './registry';
import { useScrollKeys } from './scroll-keys';
import { type Tree, visibleScreens } from './tree';

/** Draws what the commands have opened. */
export function NavigationRoot() {
  const { width, height } = useWindowDimensions();
  const atStart = initialWindowMetrics ?? {
    frame: { x: 0, y: 0, width, height },
    insets: { top: 0, bottom: 0, left: 0, right: 0 },
  };
  return (
    <SafeAreaProvider initialMetrics={atStart}>
      <Host />
    </SafeAreaProvider>
  );
}

function Host() {
  const version = useSyncExternalStore(subscribe, getVersion, getVersion);
  const insets = useSafeAreaInsets();
  const { width, height } = useWindowDimensions();
  const { tree, placed, seen, live, moving } = getScene();
  const screens = useScrollKeys();

  useEffect(() => {
    const detach = attachHost();
    const back = onBackPress(goBack, 'last');
    const registry = registryChanged.add(refresh);
    AccessibilityInfo.isReduceMotionEnabled().then(setReducedMotion, () => {});
    const motion = AccessibilityInfo.addEventListener('reduceMotionChanged', setReducedMotion);
    launch();
    return () => {
      detach();
      closeWindow();
      back.remove();
      registry.remove();
      motion?.remove();
    };
  }, []);

  useEffect(() => settle(version), [version]);

  const top = visibleScreens(tree).at(-1);
  const topOptions = top && optionsOf(top);
  const orientation = topOptions?.layout?.orientation;
  useEffect(() => lockOrientation(orientation), [orientation]);

  const tabs = tree.root?.tabsId === undefined ? undefined : tree.root;
  const tabTop = tabs?.stacks[tabs.selected]?.screens.at(-1);
  const tabBarOptions = (tabTop && optionsOf(tabTop).bottomTabs) ?? {};
  const allTabs = tabsOptions().bottomTabs;
  const showsTabs = tabs && tabBarOptions.visible !== false && allTabs?.visible !== false;
  const { rooted, closable } = positions(tree);

  return (
    <View ref={screens} style={styles.root}>
      {topOptions?.statusBar && (
        <StatusBar
          // Of several the last one that came decides, and screens have their own.
          key={top?.key}
          hidden={topOptions.statusBar.visible === false}
          barStyle={topOptions.statusBar.style && `${topOptions.statusBar.style}-content`}
        />
      )}
      {/* Before the screens, since the Tab key finds no end of a list that goes on and on. */}
      {showsTabs && (
        <BottomTabs root={tabs} options={tabBarOptions} bottomInset={insets.bottom} live={tree.modals.length === 0} />
      )}
      {placed.map(({ node, z }) => {
        const options = optionsOf(node);
        if (node.kind === 'overlay') {
          return <OverlayFrame key={node.key} node={node} options={options} z={z} live={live.has(node.key)} />;
        }
        const { visible, drawBehind } = options.bottomTabs ?? {};
        const overTabs = tabs && rooted.has(node.key) && visible !== false && allTabs?.visible !== false;
        return (
          <Frame
            key={node.key}
            node={node}
            options={options}
            z={z}
            seen={seen.has(node.key)}
            live={live.has(node.key)}
            onTop={node.key === top?.key}
            moving={moving?.key === node.key ? moving.style : undefined}
            insets={insets}
            landscape={width > height}
            canGoBack={closable.has(node.key)}
            tabBar={overTabs && !drawBehind ? barHeights.bottomTabs : 0}
          />
        );
      })}
      {tree.root?.menu && isMenuOpen() && (
        <View style={styles.menuLayer}>
          <Pressable
            testID="menu-backdrop"
            style={styles.backdrop}
            onPress={() => showMenu({ left: { visible: false } })}
          />
          <View testID="menu" style={[styles.menu, { paddingTop: insets.top, paddingBottom: insets.bottom }]}>
            <Registered component={tree.root.menu.component} componentId={tree.root.menu.id} />
          </View>
        </View>
      )}
    </View>
  );
}

/** Which screens belong to the root, and which have something to go back to. */
function positions(tree: Tree): { rooted: Set<number>; closable: Set<number> } {
  const inRoot = tree.root?.stacks.map((stack) => stack.screens) ?? [];
  const inModals = tree.modals.flatMap((stack) => stack.screens);
  return {
    rooted: new Set(inRoot.flat().map(({ key }) => key)),
    closable: new Set([...inRoot.flatMap((screens) => screens.slice(1)), ...inModals].map(({ key }) => key)),
  };
}

const styles = StyleSheet.create({
  root: { flex: 1, overflow: 'hidden' },
  menuLayer: { ...StyleSheet.absoluteFill, zIndex: layers.menu, flexDirection: 'row' },
  backdrop: { ...StyleSheet.absoluteFill, backgroundColor: 'rgba(0, 0, 0, 0.4)' },
  menu: { width: '80%', maxWidth: 320, backgroundColor: '#ffffff' },
});
