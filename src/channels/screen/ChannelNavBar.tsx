import { memo } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { ChannelTitle } from '@/channels/screen/ChannelTitle';
import { DeviceTypes } from '@/client/constants/device';
import { ViewTypes } from '@/client/constants/views';
import { usePreventDoubleTap } from '@/common/timing';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

/** The top bar of a conversation: back, and the title that opens its info. */
export const ChannelNavBar = memo(function ChannelNavBar({
  onPress,
  onBack,
}: {
  onPress: () => void;
  onBack: () => void;
}) {
  const style = getStyleSheet(useSelector(getTheme));
  const goBack = usePreventDoubleTap(onBack);
  const label = useIntl().formatMessage({ id: 'mobile.rate.back', defaultMessage: 'Back' });
  return (
    <View style={style.bar}>
      <Touchable onPress={goBack} accessibilityLabel={label} testID="back" style={style.back}>
        <AmbrellIcon name="chevron-down-filled" size={24} style={style.backIcon} />
      </Touchable>
      <ChannelTitle onPress={onPress} />
    </View>
  );
});

const HEIGHT = DeviceTypes.IS_TABLET ? ViewTypes.ANDROID_TOP_LANDSCAPE : ViewTypes.ANDROID_TOP_PORTRAIT;

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    height: HEIGHT,
    zIndex: 10,
    backgroundColor: colors.layoutTop,
  },
  back: { height: '100%', justifyContent: 'center', paddingLeft: 16, paddingRight: 8 },
  // It points down for menus, and back when it is turned.
  backIcon: { color: colors.textMuted, transform: [{ rotate: '90deg' }] },
}));
