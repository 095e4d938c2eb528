import { ChannelTypes } from '@/client/action-types/channels';
import type { ChannelMembership, ChannelRecord } from '@/client/records';

// How channels and memberships get into the store and out of it, whoever has received them.

export const receivedChannel = (channel: ChannelRecord) => ({ type: ChannelTypes.RECEIVED_CHANNEL, data: channel });
/** The current user's own membership. */
export const receivedMyChannelMember = (member: ChannelMembership) => ({
  type: ChannelTypes.RECEIVED_MY_CHANNEL_MEMBER,
  data: member,
});
export const receivedChannelMember = (member: ChannelMembership) => ({
  type: ChannelTypes.RECEIVED_CHANNEL_MEMBER,
  data: member,
});

/** The user is no longer a member. Of the channel itself, a private one is forgotten. */
export const leftChannel = (channel: Pick<ChannelRecord, 'id' | 'team_id' | 'type'>, userId: string) => ({
  type: ChannelTypes.LEAVE_CHANNEL,
  data: { id: channel.id, user_id: userId, team_id: channel.team_id, type: channel.type },
});

export const selectChannel = (channelId: string) => ({ type: ChannelTypes.SELECT_CHANNEL, data: channelId });
