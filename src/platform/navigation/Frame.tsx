import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { type EdgeInsets, SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { GestureRoot } from '../touch';
import { barHeights } from './commands';
import { hidden } from './hidden';
import { type Moving, MovingView } from './motion';
import { takeQuickTaps } from './quick-taps';
import { Content } from './Registered';
import { useReach } from './reach';
import { TopBar } from './TopBar';
import type { ScreenNode } from './tree';
import type { Options } from './types';

type FrameProps = {
  node: ScreenNode;
  options: Options;
  z: number;
  seen: boolean;
  live: boolean;
  /** False for what is seen below a sheet. */
  onTop: boolean;
  moving?: Moving['style'];
  insets: EdgeInsets;
  landscape: boolean;
  canGoBack: boolean;
  /** Height that the tab bar takes from the screen. */
  tabBar: number;
};

const noInsets: EdgeInsets = { top: 0, bottom: 0, left: 0, right: 0 };

/** One screen with its top bar. Its place in the page never changes, only what it shows of itself. */
export const Frame = memo(function Frame({
  node,
  options,
  z,
  seen,
  live,
  onTop,
  moving,
  insets,
  landscape,
  canGoBack,
  tabBar,
}: FrameProps) {
  const { layout = {}, topBar = {} } = options;
  const height = topBar.height ?? (landscape ? barHeights.landscape : barHeights.portrait);
  const hasBar = topBar.visible !== false && height > 0;
  // A sheet dims the whole window, so it reaches to its edges and keeps clear of them by itself.
  const isSheet = options.modalPresentationStyle === 'overCurrentContext' && !hasBar;
  const room = isSheet ? noInsets : insets;
  const ref = useReach(onTop);
  return (
    <MovingView
      {...takeQuickTaps(node.key)}
      ref={ref}
      testID={`screen-${node.id}`}
      aria-hidden={!onTop}
      style={[
        styles.frame,
        live ? touches.auto : touches.none,
        { zIndex: z, paddingLeft: room.left, paddingRight: room.right },
        // Modals have only the second one, and at their sides one would see what lies below them.
        { backgroundColor: layout.backgroundColor ?? layout.componentBackgroundColor },
        !seen && hidden,
        moving,
      ]}
    >
      <View style={{ height: room.top, backgroundColor: topBar.background?.color }} />
      {hasBar && <TopBar node={node} options={topBar} height={height} canGoBack={canGoBack} />}
      <View
        style={[
          styles.content,
          { backgroundColor: layout.componentBackgroundColor, paddingBottom: room.bottom + tabBar },
        ]}
      >
        <SafeAreaInsetsContext.Provider value={isSheet ? insets : noInsets}>
          <GestureRoot>
            <Content node={node} live={live} />
          </GestureRoot>
        </SafeAreaInsetsContext.Provider>
      </View>
    </MovingView>
  );
});

type OverlayFrameProps = { node: ScreenNode; options: Options; z: number; live: boolean };

export function OverlayFrame({ node, options, z, live }: OverlayFrameProps) {
  const { layout = {}, overlay } = options;
  const touch = !live ? touches.none : overlay?.interceptTouchOutside === false ? touches.past : touches.auto;
  return (
    <View
      testID={`screen-${node.id}`}
      style={[
        styles.frame,
        touch,
        { zIndex: z, backgroundColor: layout.componentBackgroundColor ?? layout.backgroundColor },
      ]}
    >
      <GestureRoot style={touch}>
        <Content node={node} live={live} />
      </GestureRoot>
    </View>
  );
}

// Only a registered style lets touches past a view but not past its children in the browser.
const touches = StyleSheet.create({
  auto: { pointerEvents: 'auto' },
  none: { pointerEvents: 'none' },
  past: { pointerEvents: 'box-none' },
});

const styles = StyleSheet.create({
  frame: { ...StyleSheet.absoluteFill, overflow: 'hidden' },
  content: { flex: 1 },
});
