import { Pressable, StyleSheet, View } from 'react-native';
import { tabKeys } from '../touch/arrow-keys';
import { barHeights, optionsOf, pressTab, tabsOptions } from './commands';
import { layers } from './drawing';
import { takeQuickTaps } from './quick-taps';
import { useReach } from './reach';
import { Icon } from './TopBar';
import type { RootNode } from './tree';
import type { Options } from './types';

type BottomTabsProps = {
  root: RootNode;
  options: NonNullable<Options['bottomTabs']>;
  bottomInset: number;
  /** False while a modal covers the tabs. */
  live: boolean;
};

export function BottomTabs({ root, options, bottomInset, live }: BottomTabsProps) {
  const backgroundColor = options.backgroundColor ?? tabsOptions().bottomTabs?.backgroundColor ?? '#ffffff';
  return (
    <View
      {...tabKeys}
      {...takeQuickTaps(root.key)}
      ref={useReach(live, true)}
      role="tablist"
      aria-hidden={!live}
      style={[styles.bar, { paddingBottom: bottomInset, backgroundColor }]}
    >
      {root.stacks.map((stack, index) => {
        const first = stack.screens[0];
        const { bottomTab = {} } = first ? optionsOf(first) : {};
        const selected = index === root.selected;
        const dot = bottomTab.dotIndicator;
        // The phone counts the dot's ring and shadow too; what is seen of it is a third.
        const dotSize = Math.min(12, dot?.size ?? 8);
        return (
          <Pressable
            key={stack.key}
            testID={`tab-${index}`}
            role="tab"
            aria-selected={selected}
            aria-label={bottomTab.describe?.(dot?.visible === true) ?? first?.id}
            style={styles.tab}
            onPress={() => pressTab(index)}
          >
            {bottomTab.icon && (
              <Icon icon={bottomTab.icon} color={selected ? bottomTab.selectedIconColor : bottomTab.iconColor} />
            )}
            {dot?.visible && (
              <View
                testID={`tab-${index}-dot`}
                style={[
                  styles.dot,
                  { width: dotSize, height: dotSize, borderRadius: dotSize / 2, backgroundColor: dot.color ?? 'red' },
                ]}
              />
            )}
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    zIndex: layers.tabBar,
    flexDirection: 'row',
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: 'rgba(128, 128, 128, 0.3)',
  },
  tab: { flex: 1, height: barHeights.bottomTabs, alignItems: 'center', justifyContent: 'center' },
  dot: { position: 'absolute', top: 12, left: '50%', marginLeft: 6 },
});
