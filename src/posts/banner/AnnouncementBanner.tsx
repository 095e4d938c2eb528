import { useEffect, useState } from 'react';
import { Animated } from 'react-native';
import { useSelector } from 'react-redux';
import { getConfig } from '@/entities/general/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { BannerMarkdownText } from '@/posts/banner/BannerMarkdownText';
import { isLandscape } from '@/shell/device/device';
import { goToScreen } from '@/shell/navigation/navigation';
import type { StoreState } from '@/store/state';
import { AppIcon } from '@/ui/icons/AppIcon';
import { paddingHorizontal } from '@/ui/layout/insets';
import { Touchable } from '@/ui/touch/Touchable';

const HEIGHT = 38;
const OPENING_TIME = 350;

/** The server's announcement in one line above a list, until the person has dismissed it. */
export function AnnouncementBanner() {
  const isEnabled = useSelector((state: StoreState) => getConfig(state).EnableBanner === 'true');
  return isEnabled ? <Strip /> : null;
}

function Strip() {
  const intl = useIntl();
  const { BannerText = '', BannerColor, BannerTextColor } = useSelector(getConfig);
  const isShown = useSelector((state: StoreState) => BannerText !== '' && state.views.announcement !== BannerText);
  const inset = paddingHorizontal(useSelector(isLandscape), 10);
  const [height] = useState(() => new Animated.Value(0));
  const [isOpen, setIsOpen] = useState(false);
  useEffect(() => {
    const motion = { toValue: isShown ? HEIGHT : 0, duration: OPENING_TIME, useNativeDriver: false };
    Animated.timing(height, motion).start(({ finished }) => finished && setIsOpen(isShown));
  }, [height, isShown]);
  if (!isShown && !isOpen) return null;

  const color = BannerTextColor || '#000';
  return (
    <Animated.View style={{ height, overflow: 'hidden', backgroundColor: BannerColor || '#FFF' }}>
      <Touchable
        onPress={() =>
          void goToScreen('ExpandedAnnouncementBanner', intl.formatMessage({ id: 'mobile.announcement_banner.title' }))
        }
        style={[row, inset]}
        testID="announcement"
      >
        <Text numberOfLines={1} ellipsizeMode="tail" style={{ flex: 1, fontSize: 14, color }}>
          <BannerMarkdownText value={BannerText} />
        </Text>
        <AppIcon type="material" name="info" size={16} style={{ color }} />
      </Touchable>
    </Animated.View>
  );
}

const row = { height: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 5, paddingHorizontal: 10 } as const;
