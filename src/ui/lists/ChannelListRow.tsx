import { memo } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import type { ChannelRecord } from '@/client/records';
import { getChannel } from '@/entities/channels/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { Text } from '@/platform/text';
import type { StoreState } from '@/store/state';
import { AppIcon } from '@/ui/icons/AppIcon';
import type { RowProps } from '@/ui/lists/PagedList';
import { SelectableRow } from '@/ui/lists/SelectableRow';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';

export const ChannelListRow = memo(function ChannelListRow({
  id,
  item,
  onPress,
  isArchived = false,
  ...row
}: RowProps<ChannelRecord> & { isArchived?: boolean }) {
  const style = getStyleSheet(useSelector(getTheme));
  const channel = useSelector((state: StoreState) => getChannel(state, id)) ?? item;
  return (
    <View style={style.outer}>
      <SelectableRow {...row} onPress={onPress && (() => onPress(id, item))}>
        <View style={style.texts}>
          <View style={style.title}>
            <AppIcon type="fontawesome" name={isArchived ? 'archive' : 'globe'} size={16} style={style.icon} />
            <Text numberOfLines={1} style={style.name}>
              {channel.display_name}
            </Text>
          </View>
          {channel.purpose ? (
            <Text numberOfLines={1} ellipsizeMode="tail" style={style.purpose}>
              {channel.purpose}
            </Text>
          ) : null}
        </View>
      </SelectableRow>
    </View>
  );
});

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  outer: { flex: 1, flexDirection: 'row', paddingHorizontal: 15 },
  texts: { flex: 1 },
  title: { flexDirection: 'row', alignItems: 'center' },
  icon: { color: colors.textHighlighted },
  name: { flexShrink: 1, marginLeft: 5, fontSize: 16, color: colors.textHighlighted },
  purpose: { marginTop: 7, fontSize: 13, color: changeOpacity(colors.textHighlighted, 0.5) },
}));
