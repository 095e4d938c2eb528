import type { ChannelMembership, ChannelRecord } from '@/client/records';
import { getUnreadMessageCount, isChannelMuted } from '@/entities/channels/helpers';

const MOST_SHOWN = 100;

export const formatUnreadCount = (count: number): string => (count > MOST_SHOWN ? `${MOST_SHOWN}+` : String(count));

/** How much of a channel the user has not read, and whether that makes it stand out. */
export function getUnreads(channel: ChannelRecord | undefined, member: ChannelMembership | null) {
  const unreadMsgs = channel && member ? Math.max(0, getUnreadMessageCount(channel, member)) : 0;
  const isMuted = isChannelMuted(member);
  const mentions = member?.mention_count ?? 0;
  return { unreadMsgs, isMuted, showChannelAsUnread: mentions > 0 || (unreadMsgs > 0 && !isMuted) };
}
