import { useState } from 'react';
import { Animated, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getCoverHeight } from '@/companies/cover/geometry';
import { wheelBelow } from '@/companies/cover/wheel';
import { getTheme } from '@/entities/preferences/selectors';
import type { MessageId } from '@/i18n/formatter';
import { tabKeys } from '@/platform/touch/arrow-keys';
import { FormattedText } from '@/ui/FormattedText';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

export const TAB_BAR_HEIGHT = 48;

type TabBarProps = {
  index: number;
  routes: readonly { key: string; title: MessageId }[];
  onPress: (key: string) => void;
  scroll: Animated.Value;
};

/** The tabs right below a cover. They move with the page, and in the end lie under the cover. */
export function TabBar({ index, routes, onPress, scroll }: TabBarProps) {
  const style = getStyleSheet(useSelector(getTheme));
  const [translateY] = useState(() => {
    const height = getCoverHeight();
    return scroll.interpolate({ inputRange: [0, height], outputRange: [height, 0], extrapolate: 'clamp' });
  });
  return (
    <Animated.View
      {...tabKeys}
      {...wheelBelow}
      accessibilityRole="tablist"
      style={[style.bar, { transform: [{ translateY }] }]}
    >
      {routes.map(({ key, title }, place) => {
        const isActive = place === index;
        return (
          <Touchable
            key={key}
            accessibilityRole="tab"
            aria-selected={isActive}
            onPress={() => onPress(key)}
            style={style.tab}
          >
            <FormattedText id={title} style={[style.label, isActive && style.activeLabel]} />
            <View style={[style.line, isActive && style.activeLine]} />
          </Touchable>
        );
      })}
    </Animated.View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  bar: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    zIndex: 1,
    height: TAB_BAR_HEIGHT,
    flexDirection: 'row',
    backgroundColor: colors.layoutTop,
  },
  tab: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  label: { ...Typography.Mini, fontWeight: '500', color: colors.textDisabled },
  activeLabel: { color: colors.textHighlighted },
  line: { position: 'absolute', bottom: 0, left: 0, right: 0, height: 2 },
  activeLine: { backgroundColor: colors.primaryMain },
}));
