import { useState } from 'react';
import { useSelector } from 'react-redux';
import { General } from '@/client/constants/general';
import type { ChannelMembership, ChannelRecord } from '@/client/records';
import { getCurrentUserId } from '@/entities/base';
import {
  type CompletedChannel,
  getUnreadMessageCount,
  getUserIdFromChannelName,
  isChannelMuted,
  isDefault,
  isDirectChannel,
  isGroupChannel,
} from '@/entities/channels/helpers';
import { getChannel, getMyChannelMember, shouldHideDefaultChannel } from '@/entities/channels/selectors';
import { getTeammateNameDisplaySetting } from '@/entities/preferences/selectors';
import { displayUsername } from '@/entities/users/helpers';
import { getUser, makeGetProfilesInChannel } from '@/entities/users/selectors';
import type { StoreState } from '@/store/state';

/** How much of a channel the user has not read, and whether that makes it stand out. */
export function getUnreads(channel: ChannelRecord | undefined, member: ChannelMembership | null) {
  const unreadMsgs = channel && member ? Math.max(0, getUnreadMessageCount(channel, member)) : 0;
  const isMuted = isChannelMuted(member);
  const mentions = member?.mention_count ?? 0;
  return { unreadMsgs, isMuted, showChannelAsUnread: mentions > 0 || (unreadMsgs > 0 && !isMuted) };
}

/** The other person of a direct channel. */
function getTeammateId(channel: CompletedChannel | undefined, currentUserId: string): string {
  return channel && isDirectChannel(channel) ? getUserIdFromChannelName(currentUserId, channel.name) : '';
}

export type ChannelItemInputs = {
  channelId: string;
  /** In place of the stored channel. */
  channel?: ChannelRecord;
  isFavorite?: boolean;
  isSearchResult?: boolean;
};

export function useChannelItemBinding({ channelId, channel: given, isFavorite, isSearchResult }: ChannelItemInputs) {
  const [getProfilesInChannel] = useState(makeGetProfilesInChannel);
  const stored = useSelector((state: StoreState) => getChannel(state, channelId));
  const channel: CompletedChannel | undefined = given ?? stored;
  const member = useSelector((state: StoreState) => getMyChannelMember(state, channelId));
  // Only the faces of a group are shown, and other channels have thousands of members to sort.
  const groupId = channel && isGroupChannel(channel) ? channelId : '';
  const channelMembers = useSelector((state: StoreState) => getProfilesInChannel(state, groupId, true));
  const currentUserId = useSelector(getCurrentUserId);
  const nameDisplay = useSelector(getTeammateNameDisplaySetting);
  const isCurrent = useSelector((state: StoreState) => state.entities.channels.currentChannelId === channelId);
  const isHiddenDefault = useSelector((state: StoreState) => shouldHideDefaultChannel(state, channel));
  const teammateId = getTeammateId(channel, currentUserId);
  const teammate = useSelector((state: StoreState) => getUser(state, teammateId));
  const unreads = getUnreads(channel, member);

  const displayName = teammate ? displayUsername(teammate, nameDisplay, false) : (channel?.display_name ?? '');
  const isArchived = Boolean(teammate ? teammate.delete_at : channel?.delete_at);
  const isInPlace = isCurrent || isSearchResult;
  const shouldHideChannel = channel && isDefault(channel) && isHiddenDefault && !isInPlace && !isFavorite;
  const isHidden = !displayName || (isArchived && !isInPlace) || (shouldHideChannel && !unreads.showChannelAsUnread);

  return {
    ...unreads,
    channel: isHidden ? undefined : channel,
    channelMembers,
    displayName,
    isBoard: channel?.type === General.BB_CHANNEL,
    /** The user's notes to themself. */
    isOwn: teammateId !== '' && teammateId === currentUserId,
  };
}
