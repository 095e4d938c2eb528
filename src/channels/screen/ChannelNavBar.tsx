import { memo } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { ChannelDrawerButton } from '@/channels/screen/ChannelDrawerButton';
import { ChannelTitle } from '@/channels/screen/ChannelTitle';
import { DeviceTypes } from '@/client/constants/device';
import { ViewTypes } from '@/client/constants/views';
import { getTheme } from '@/entities/preferences/selectors';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

/** The top bar of a conversation: back, and the title that opens its info. */
export const ChannelNavBar = memo(function ChannelNavBar({
  channelId,
  onPress,
  onBack,
}: {
  channelId: string;
  onPress?: () => void;
  onBack: () => void;
}) {
  const style = getStyleSheet(useSelector(getTheme));
  return (
    <View style={style.bar}>
      <ChannelDrawerButton onPress={onBack} />
      <ChannelTitle channelId={channelId} onPress={onPress} canHaveSubtitle={!DeviceTypes.IS_TABLET} />
    </View>
  );
});

const NAV_BAR_HEIGHT = DeviceTypes.IS_TABLET ? ViewTypes.ANDROID_TOP_LANDSCAPE : ViewTypes.ANDROID_TOP_PORTRAIT;

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    height: NAV_BAR_HEIGHT,
    zIndex: 10,
    backgroundColor: colors.layoutTop,
  },
}));
