import { Preferences } from '@/client/constants/preferences';
import type {
  ChannelMembership,
  ChannelRecord,
  ClientConfig,
  Dict,
  PostRecord,
  PreferenceRecord,
  UserRecord,
} from '@/client/records';
import {
  getUserIdFromChannelName,
  isDirectChannel,
  isFavoriteChannel,
  isGroupChannel,
  isUnreadChannel,
} from '@/entities/channels/helpers';
import { getPreferenceTime, getPreferenceValue } from '@/entities/preferences/helpers';

type MyPreferences = Dict<PreferenceRecord>;

const WEEK = 7 * 24 * 60 * 60 * 1000;

/** Whether a conversation has left the list because nobody uses it, or because it or its teammate is gone. */
export function isAutoClosed(
  config: ClientConfig,
  myPreferences: MyPreferences,
  channel: ChannelRecord,
  lastActivityAt: number,
  archivedAt: number,
  currentChannelId = '',
): boolean {
  const cutoff = Date.now() - WEEK;
  if (getPreferenceTime(myPreferences, Preferences.CATEGORY_CHANNEL_APPROXIMATE_VIEW_TIME, channel.id) > cutoff)
    return false;
  const openTime = getPreferenceTime(myPreferences, Preferences.CATEGORY_CHANNEL_OPEN_TIME, channel.id);
  const isCurrent = currentChannelId !== '' && channel.id === currentChannelId;
  if (!isCurrent && archivedAt && archivedAt > openTime) return true;
  if (config.CloseUnusedDirectMessages !== 'true' || isFavoriteChannel(myPreferences, channel.id)) return false;
  const setting = getPreferenceValue(
    myPreferences,
    Preferences.CATEGORY_SIDEBAR_SETTINGS,
    'close_unused_direct_messages',
  );
  if (setting && setting !== 'after_seven_days') return false;
  if (lastActivityAt > cutoff || openTime > cutoff) return false;
  return (channel.last_post_at ?? 0) < cutoff;
}

/** Whether a list shows the conversation. The one in shell/chat/sidebar tells what the user's preference alone says. */
export function isDirectChannelVisible(
  otherUser: UserRecord | string,
  config: ClientConfig,
  myPreferences: MyPreferences,
  channel: ChannelRecord,
  lastPost: PostRecord | null | undefined,
  isUnread: boolean,
  currentChannelId = '',
): boolean {
  const [id, deletedAt] = typeof otherUser === 'string' ? [otherUser, 0] : [otherUser.id, otherUser.delete_at ?? 0];
  return (
    getPreferenceValue(myPreferences, Preferences.CATEGORY_DIRECT_CHANNEL_SHOW, id) === 'true' &&
    (isUnread || !isAutoClosed(config, myPreferences, channel, lastPost?.create_at ?? 0, deletedAt, currentChannelId))
  );
}

export const isGroupChannelVisible = (
  config: ClientConfig,
  myPreferences: MyPreferences,
  channel: ChannelRecord,
  lastPost: PostRecord | null | undefined,
  isUnread: boolean,
): boolean =>
  getPreferenceValue(myPreferences, Preferences.CATEGORY_GROUP_CHANNEL_SHOW, channel.id) === 'true' &&
  (isUnread || !isAutoClosed(config, myPreferences, channel, lastPost?.create_at ?? 0, 0));

/** Group channels always show here. */
export function isGroupOrDirectChannelVisible(
  channel: ChannelRecord,
  myMembers: Dict<ChannelMembership>,
  config: ClientConfig,
  myPreferences: MyPreferences,
  currentUserId: string,
  profiles: Dict<UserRecord>,
  lastPosts: Dict<PostRecord>,
): boolean {
  if (!isDirectChannel(channel)) return isGroupChannel(channel);
  const otherId = getUserIdFromChannelName(currentUserId, channel.name);
  const isUnread = isUnreadChannel(myMembers, channel);
  return isDirectChannelVisible(
    profiles[otherId] ?? otherId,
    config,
    myPreferences,
    channel,
    lastPosts[channel.id],
    isUnread,
  );
}
