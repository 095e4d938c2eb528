import { type ReactNode, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { ViewTypes } from '@/client/constants/views';
import { getCoverHeight, getNavbarHeight } from '@/companies/cover/geometry';
import { wheelBelow } from '@/companies/cover/wheel';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { CachedImage } from '@/platform/image';
import { noteBackButton } from '@/platform/navigation/quick-taps';
import { Text } from '@/platform/text';
import { popTopScreen } from '@/shell/navigation/navigation';
import { AppIcon } from '@/ui/icons/AppIcon';
import { readingColumn } from '@/ui/layout/columns';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

const NO_PICTURE = require('../../../assets/images/global_icon.png');
const BLUR = 3;
/** So far a blurred picture fades out at its edges, which stay outside. */
const EDGE = -4 * BLUR;

export type CoverProps = {
  /** The address of the picture, which also lies blurred behind the texts. */
  picture: string;
  icon: ReactNode;
  name: string;
  description?: string;
  /** How far the page is scrolled. */
  scroll: Animated.Value;
};

/** The head of a page, which lies over its list and shrinks to a top bar when the list is scrolled. */
export function Cover({ picture, icon, name, description, scroll }: CoverProps) {
  const style = getStyleSheet(useSelector(getTheme));
  const label = useIntl().formatMessage({ id: 'mobile.rate.back' });
  const [motion] = useState(() => makeMotion(scroll));
  return (
    <Animated.View {...wheelBelow} style={[style.cover, { height: motion.height }]}>
      <CachedImage
        source={{ uri: picture }}
        placeholder={NO_PICTURE}
        resizeMode="cover"
        blurRadius={BLUR}
        style={style.picture}
      />
      <View style={[StyleSheet.absoluteFill, style.shade]} />
      <Animated.View style={[style.wide, { opacity: motion.wideOpacity }]}>
        {icon}
        <View style={style.texts}>
          {name ? (
            <Text accessibilityRole="header" numberOfLines={1} style={style.name}>
              {name}
            </Text>
          ) : null}
          {description ? (
            <Text numberOfLines={2} style={style.description}>
              {description}
            </Text>
          ) : null}
        </View>
      </Animated.View>
      <Animated.View aria-hidden style={[style.narrow, { opacity: motion.narrowOpacity }]}>
        <Text numberOfLines={1} style={style.name}>
          {name}
        </Text>
      </Animated.View>
      <Touchable
        ref={noteBackButton}
        testID="cover-back"
        accessibilityLabel={label}
        onPress={() => popTopScreen()}
        style={style.back}
      >
        <AppIcon name="arrow-left" size={24} style={style.arrow} />
      </Touchable>
    </Animated.View>
  );
}

function makeMotion(scroll: Animated.Value) {
  const follow = (inputRange: number[], outputRange: number[]) =>
    scroll.interpolate({ inputRange, outputRange, extrapolate: 'clamp' });
  const [whole, folded] = [getCoverHeight(), getNavbarHeight()];
  return {
    height: follow([0, whole - folded], [whole, folded]),
    wideOpacity: follow([0, 12, 24, 36], [1, 0.6, 0.3, 0]),
    narrowOpacity: follow([36, whole - folded], [0, 1]),
  };
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors: { absoluteWhite } }) => ({
  cover: { position: 'absolute', top: 0, left: 0, right: 0, zIndex: 1, overflow: 'hidden' },
  picture: { position: 'absolute', top: EDGE, left: EDGE, right: EDGE, bottom: EDGE },
  shade: { backgroundColor: '#00000080' },
  wide: {
    ...readingColumn,
    flexDirection: 'row',
    alignItems: 'center',
    marginTop: getNavbarHeight() - ViewTypes.STATUS_BAR_HEIGHT,
    paddingHorizontal: 24,
    pointerEvents: 'none',
  },
  texts: { flex: 1, marginLeft: 16 },
  name: { ...Typography.Regular, color: absoluteWhite },
  description: { ...Typography.Small, color: absoluteWhite },
  narrow: {
    position: 'absolute',
    top: 0,
    left: 56,
    right: 56,
    height: getNavbarHeight(),
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  back: {
    position: 'absolute',
    top: 0,
    left: 0,
    width: 56,
    height: getNavbarHeight(),
    alignItems: 'center',
    justifyContent: 'center',
  },
  arrow: { color: absoluteWhite },
}));
