import type { StyleProp, TextStyle } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { joinChannel } from '@/entities/channels/actions';
import { getChannelsNameMapInCurrentTeam } from '@/entities/channels/selectors';
import { getCurrentTeamId } from '@/entities/teams/selectors';
import { getCurrentUserId } from '@/entities/users/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { dismissAllModals, popToRoot } from '@/shell/navigation/navigation';
import { handleSelectChannel } from '@/shell/views/channel';
import { alertErrorWithFallback } from '@/shell/views/utils';
import type { StoreState } from '@/store/state';

/** A channel of the store, or what the message itself tells of one that is not loaded. */
export interface LinkedChannel {
  id?: string;
  name?: string;
  display_name: string;
}

export type ChannelMentions = Readonly<Record<string, LinkedChannel>>;

/** The name may end with signs that belong to the sentence. In both maps, the loaded channel wins. */
export function getChannelFromChannelName(
  channelName: string,
  channelsByName: ChannelMentions,
  channelMentions: ChannelMentions = {},
): LinkedChannel | null {
  for (let name = channelName; name; name = name.slice(0, -1)) {
    const source = [channelsByName, channelMentions].find((channels) => Object.hasOwn(channels, name));
    if (source) {
      return source[name] ?? null;
    }
    if (!/[_-]$/.test(name)) {
      return null;
    }
  }
  return null;
}

export const joinError = {
  id: 'mobile.join_channel.error',
  defaultMessage: "We couldn't join the channel {displayName}. Please check your connection and try again.",
};

export interface MarkdownChannelLinkProps {
  channelName: string;
  channelMentions?: ChannelMentions;
  linkStyle?: StyleProp<TextStyle>;
  textStyle?: StyleProp<TextStyle>;
  onChannelLinkPress?: (channel: LinkedChannel) => void;
}

export function MarkdownChannelLink(props: MarkdownChannelLinkProps) {
  const { channelName, channelMentions, linkStyle, textStyle, onChannelLinkPress } = props;
  const channel = useSelector((state: StoreState) =>
    getChannelFromChannelName(channelName, getChannelsNameMapInCurrentTeam(state), channelMentions),
  );
  const currentTeamId = useSelector(getCurrentTeamId);
  const currentUserId = useSelector(getCurrentUserId);
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();

  if (!channel) {
    return <Text style={textStyle}>~{channelName}</Text>;
  }

  const join = async (): Promise<LinkedChannel | null> => {
    const { data, error } = await dispatch(joinChannel(currentUserId, currentTeamId, null, channelName));
    if (data?.channel) {
      return data.channel;
    }
    alertErrorWithFallback(intl, error, joinError, { displayName: channel.display_name });
    return null;
  };

  const open = async () => {
    const opened = channel.id ? channel : await join();
    if (!opened?.id) {
      return;
    }
    void dispatch(handleSelectChannel(opened.id));
    await dismissAllModals();
    await popToRoot();
    onChannelLinkPress?.(opened);
  };

  return (
    <Text style={textStyle}>
      <Text accessibilityRole="link" style={linkStyle} onPress={open}>
        ~{channel.display_name}
      </Text>
      {channel.name && channelName.slice(channel.name.length)}
    </Text>
  );
}
