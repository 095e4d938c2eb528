import type { StyleProp, ViewStyle } from 'react-native';
import type { ChannelRecord, UserRecord } from '@/client/records';

export type ChannelIconProps = {
  channelId?: string;
  channelType?: ChannelRecord['type'];
  /** The name of a direct channel: both user ids, joined by "__". */
  username?: string;
  /** Of a direct or group channel. */
  channelMembers?: readonly UserRecord[];
  /** When not empty, no picture is drawn. */
  avatar?: string;
  /** Keeps the channel's picture on the device. */
  useCache?: boolean;
  onLoadChannelIcon?: (uri: string | null) => void;
  isUnread?: boolean;
  size?: number;
  containerStyle?: StyleProp<ViewStyle>;
};

/** The round picture of a channel, or of the people in it. */
export function ChannelIcon(_props: ChannelIconProps) {
  return null;
}
