import { View } from 'react-native';
import { useSelector } from 'react-redux';
import type { ChannelRecord } from '@/client/records';
import { getTheme } from '@/entities/preferences/selectors';
import { Text } from '@/platform/text';
import { FormattedText } from '@/ui/FormattedText';
import { ChannelIcon } from '@/ui/images/ChannelIcon';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

/** The picture of a channel and what it is about. */
export function GroupInfoHeader({ channel }: { channel: ChannelRecord }) {
  const style = getStyleSheet(useSelector(getTheme));
  return (
    <View style={style.container}>
      <ChannelIcon channelId={channel.id} size={92} />
      {channel.purpose !== '' && (
        <View style={style.texts}>
          <FormattedText id="profile.group_about" defaultMessage="GROUP IS ABOUT:" style={style.title} />
          <Text style={style.purpose}>{channel.purpose}</Text>
        </View>
      )}
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  container: { flexDirection: 'row', padding: 16, backgroundColor: colors.absoluteLight },
  texts: { flex: 1 },
  title: { marginBottom: 4, fontSize: 12, fontWeight: '700', color: colors.textDisabled },
  purpose: { fontSize: 15, lineHeight: 20, color: colors.textHighlighted },
}));
