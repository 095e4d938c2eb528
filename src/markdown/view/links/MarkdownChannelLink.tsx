import type { StyleProp, TextStyle } from 'react-native';
import { shallowEqual, useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { usePreventDoubleTap } from '@/common/timing';
import { getChannelsNameMapInCurrentTeam } from '@/entities/channels/selectors';
import { Text } from '@/platform/text';
import { handleSelectChannelByName } from '@/shell/links/links';
import { openChannel } from '@/shell/open-channel';
import type { StoreState } from '@/store/state';

/** A channel of the store, or what the message itself tells of one that is not loaded. */
export interface LinkedChannel {
  id?: string;
  name?: string;
  display_name: string;
  type?: string;
}

export type ChannelMentions = Readonly<Record<string, LinkedChannel>>;

/**
 * The name may end with signs that belong to the sentence. In both maps, the loaded channel wins. What a message tells
 * of a channel has no name in it, so that it gets the one under which it stands.
 */
function getChannelFromChannelName(
  channelName: string,
  channelsByName: ChannelMentions,
  channelMentions: ChannelMentions = {},
): LinkedChannel | null {
  for (let name = channelName; name; name = name.slice(0, -1)) {
    const channel = [channelsByName, channelMentions].find((channels) => Object.hasOwn(channels, name))?.[name];
    if (channel) return channel.name ? channel : { ...channel, name };
    if (!/[_-]$/.test(name)) return null;
  }
  return null;
}

export interface MarkdownChannelLinkProps {
  channelName: string;
  channelMentions?: ChannelMentions;
  linkStyle?: StyleProp<TextStyle>;
  textStyle?: StyleProp<TextStyle>;
}

export function MarkdownChannelLink({ channelName, channelMentions, linkStyle, textStyle }: MarkdownChannelLinkProps) {
  const channel = useSelector(
    (state: StoreState) =>
      getChannelFromChannelName(channelName, getChannelsNameMapInCurrentTeam(state), channelMentions),
    shallowEqual,
  );
  const dispatch = useDispatch<Dispatch>();
  const open = usePreventDoubleTap(() => {
    if (channel?.id) void dispatch(openChannel(channel.id));
    else if (channel?.name) void dispatch(handleSelectChannelByName(channel.name, undefined, channel.display_name));
  });

  if (!channel) return <Text style={textStyle}>~{channelName}</Text>;
  return (
    <Text style={textStyle}>
      <Text accessibilityRole="link" style={linkStyle} onPress={open}>
        ~{channel.display_name}
      </Text>
      {channelName.slice(channel.name?.length)}
    </Text>
  );
}
