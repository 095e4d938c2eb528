import type { ChannelMembership, ChannelRecord } from '@/client/records';
import { getUnreadMessageCount, isChannelMuted } from '@/entities/channels/helpers';

const MOST_SHOWN = 100;

export const formatUnreadCount = (count: number): string => (count > MOST_SHOWN ? `${MOST_SHOWN}+` : String(count));

/**
 * How much of a channel the user has not read, and whether that makes it stand out. The app counts what arrives in a muted
 * one as read, and the server does not. So nothing is said of it, at any time.
 */
export function getChannelUnreads(channel: ChannelRecord | undefined, member: ChannelMembership | null) {
  const isMuted = isChannelMuted(member);
  const unreadMsgs = channel && member && !isMuted ? Math.max(0, getUnreadMessageCount(channel, member)) : 0;
  const mentions = member?.mention_count ?? 0;
  return { unreadMsgs, isMuted, showChannelAsUnread: mentions > 0 || unreadMsgs > 0 };
}
