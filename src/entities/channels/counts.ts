import { ChannelTypes } from '@/client/action-types/channels';
import type { StoreAction } from '@/client/actions/types';
import type { ChannelMembership, ChannelRecord } from '@/client/records';
import { getCurrentUserId, getMyChannelMemberships } from '@/entities/base';
import { getUnreadMessageCount, isChannelMuted } from '@/entities/channels/helpers';
import type { StoreState } from '@/store/state';

// How the numbers of new messages and mentions change, in a channel and in its team.

let changes = 0;
/** Rises with whatever changes what is unread, so that a load can tell whether its counts are old already. */
export const getCountChanges = (): number => changes;
/** For changes that are not made with the functions below. */
export const countsHaveChanged = (): void => {
  changes += 1;
};

let arrivals = 0;
/** Rises with each message that is new to the user. */
export const getArrivals = (): number => arrivals;

/** Everything in the channel has been read. */
export function readActions(channel: ChannelRecord, member: ChannelMembership): StoreAction[] {
  countsHaveChanged();
  const place = { teamId: channel.team_id, channelId: channel.id };
  return [
    {
      type: ChannelTypes.DECREMENT_UNREAD_MSG_COUNT,
      data: { ...place, amount: getUnreadMessageCount(channel, member) },
    },
    { type: ChannelTypes.DECREMENT_UNREAD_MENTION_COUNT, data: { ...place, amount: member.mention_count } },
  ];
}

/** Messages that have been read as they came, and those that the user writes. */
export function readMessageActions(channelId: string, amount: number): StoreAction[] {
  countsHaveChanged();
  return [
    { type: ChannelTypes.INCREMENT_TOTAL_MSG_COUNT, data: { channelId, amount } },
    { type: ChannelTypes.DECREMENT_UNREAD_MSG_COUNT, data: { channelId, amount } },
  ];
}

/** One new message. `mentions` holds the ids of the users that it names, as a list or as the server's text. */
export function newMessageActions(
  state: StoreState,
  teamId: string,
  channelId: string,
  mentions?: readonly string[] | string | null,
): StoreAction[] {
  countsHaveChanged();
  arrivals += 1;
  const data = { teamId, channelId, amount: 1 };
  const onlyMentions = isChannelMuted(getMyChannelMemberships(state)[channelId]);
  return [
    { type: ChannelTypes.INCREMENT_TOTAL_MSG_COUNT, data: { channelId, amount: 1 } },
    { type: ChannelTypes.INCREMENT_UNREAD_MSG_COUNT, data: { ...data, onlyMentions } },
    ...(mentions?.includes(getCurrentUserId(state))
      ? [{ type: ChannelTypes.INCREMENT_UNREAD_MENTION_COUNT, data }]
      : []),
  ];
}
