import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { NAV_BAR_HEIGHT } from '@/channels/screen/ChannelNavBar';
import { getTheme } from '@/entities/preferences/selectors';
import { AppIcon } from '@/ui/icons/AppIcon';

/** Keeps the place of the top bar while no channel is open. */
export function ChannelNavBarPlaceholder() {
  const { absoluteLight, textHighlighted } = useSelector(getTheme).colors;
  return (
    <View style={{ height: NAV_BAR_HEIGHT, justifyContent: 'center', backgroundColor: absoluteLight }}>
      <View style={{ width: 55, alignItems: 'center' }}>
        <AppIcon type="ion" name="menu" size={25} style={{ color: textHighlighted }} />
      </View>
    </View>
  );
}
