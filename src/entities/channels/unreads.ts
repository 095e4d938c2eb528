import type { ChannelMembership, ChannelRecord, Dict, UserRecord } from '@/client/records';
import {
  getCurrentTeamId,
  getCurrentUserId,
  getMyChannelMemberships,
  getTeamMemberships,
  getUsers,
} from '@/entities/base';
import {
  getUnreadMessageCount,
  getUserIdFromChannelName,
  isArchivedChannel,
  isChannelMuted,
  isDirectChannel,
} from '@/entities/channels/helpers';
import { getAllChannels } from '@/entities/channels/selectors';
import { createRecordSelector } from '@/entities/general/create-record-selector';
import { getMyTeams } from '@/entities/teams/selectors';

export type UnreadTotals = { messageCount: number; mentionCount: number };

/** Every message of a direct channel is a mention; other channels count as one message however many are new. */
export function countUnreads(
  channels: readonly ChannelRecord[],
  myMembers: Dict<ChannelMembership>,
  users: Dict<UserRecord>,
  currentUserId: string,
): UnreadTotals {
  const totals = { messageCount: 0, mentionCount: 0 };
  for (const channel of channels) {
    const membership = myMembers[channel.id];
    if (!membership) continue;
    const isDirect = isDirectChannel(channel);
    const teammate = isDirect ? users[getUserIdFromChannelName(currentUserId, channel.name)] : undefined;
    if (isDirect ? !teammate || teammate.delete_at : isArchivedChannel(channel)) continue;
    const unread = Math.max(0, getUnreadMessageCount(channel, membership));
    totals.mentionCount += isDirect ? unread : Math.max(0, membership.mention_count ?? 0);
    if (unread && membership.notify_props && !isChannelMuted(membership)) totals.messageCount += 1;
  }
  return totals;
}

/** What is new in the current team, in the user's conversations and in the user's other teams. */
export const getUnreads = createRecordSelector(
  [
    getAllChannels,
    getMyChannelMemberships,
    getUsers,
    getCurrentUserId,
    getCurrentTeamId,
    getMyTeams,
    getTeamMemberships,
  ],
  (channels, myMembers, users, currentUserId, currentTeamId, myTeams, teamMemberships): UnreadTotals => {
    const here = Object.values(channels).filter(({ team_id }) => !team_id || team_id === currentTeamId);
    const totals = countUnreads(here, myMembers, users, currentUserId);
    for (const { id } of myTeams) {
      if (id === currentTeamId) continue;
      totals.messageCount += Math.max(0, teamMemberships[id]?.msg_count ?? 0);
      totals.mentionCount += Math.max(0, teamMemberships[id]?.mention_count ?? 0);
    }
    return totals;
  },
);
