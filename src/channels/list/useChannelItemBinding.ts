import { useState } from 'react';
import { useSelector } from 'react-redux';
import { getChannelUnreads } from '@/channels/list/unread-count';
import { General } from '@/client/constants/general';
import type { ChannelRecord } from '@/client/records';
import { getCurrentUserId } from '@/entities/base';
import {
  type CompletedChannel,
  getUserIdFromChannelName,
  isDirectChannel,
  isGroupChannel,
} from '@/entities/channels/helpers';
import { getChannel, getMyChannelMember } from '@/entities/channels/selectors';
import { getTeammateNameDisplaySetting } from '@/entities/preferences/selectors';
import { displayUsername } from '@/entities/users/helpers';
import { getUser, makeGetProfilesInChannel } from '@/entities/users/selectors';
import type { StoreState } from '@/store/state';

/** The other person of a direct channel. */
function getTeammateId(channel: CompletedChannel | undefined, currentUserId: string): string {
  return channel && isDirectChannel(channel) ? getUserIdFromChannelName(currentUserId, channel.name) : '';
}

export type ChannelItemInputs = {
  channelId: string;
  /** In place of the stored channel. */
  channel?: ChannelRecord;
};

export function useChannelItemBinding({ channelId, channel: given }: ChannelItemInputs) {
  const [getProfilesInChannel] = useState(makeGetProfilesInChannel);
  const stored = useSelector((state: StoreState) => getChannel(state, channelId));
  const channel: CompletedChannel | undefined = given ?? stored;
  const member = useSelector((state: StoreState) => getMyChannelMember(state, channelId));
  // Only the faces of a group are shown, and other channels have thousands of members to sort.
  const groupId = channel && isGroupChannel(channel) ? channelId : '';
  const channelMembers = useSelector((state: StoreState) => getProfilesInChannel(state, groupId, true));
  const currentUserId = useSelector(getCurrentUserId);
  const nameDisplay = useSelector(getTeammateNameDisplaySetting);
  const teammateId = getTeammateId(channel, currentUserId);
  const teammate = useSelector((state: StoreState) => getUser(state, teammateId));

  const displayName = teammate ? displayUsername(teammate, nameDisplay, false) : (channel?.display_name ?? '');

  return {
    ...getChannelUnreads(stored ?? channel, member),
    // Without a name there is nothing to show yet.
    channel: displayName ? channel : undefined,
    channelMembers,
    displayName,
    isBoard: channel?.type === General.BB_CHANNEL,
    /** The user's notes to themself. */
    isOwn: teammateId !== '' && teammateId === currentUserId,
  };
}
