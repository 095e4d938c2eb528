import { createSelector } from 'reselect';
import { Preferences } from '@/client/constants/preferences';
import type { ClientConfig, Dict, PreferenceRecord } from '@/client/records';
import { isFavoriteChannel } from '@/entities/channels/helpers';
import { getUnreads } from '@/entities/channels/unreads';
import { getPreferenceTime, getPreferenceValue } from '@/entities/preferences/helpers';
import { toBadgeCount } from '@/shell/chat/selectors';

// What the app tells callers outside its own screens.

const SEVEN_DAYS = 7 * 24 * 60 * 60 * 1000;

/** What is new in all teams, also in channels that the list of conversations does not show. */
export const getBadgeCount = createSelector([getUnreads], toBadgeCount);

/** Whether a conversation was closed because nobody used it for a week. The app's own lists go by `isAutoClosed`. */
export function isDirectChannelAutoClosed(
  config: ClientConfig,
  myPreferences: Dict<PreferenceRecord>,
  channelId: string,
  channelActivity: number,
  channelArchiveTime = 0,
  currentChannelId = '',
): boolean {
  if (config.CloseUnusedDirectMessages !== 'true' || isFavoriteChannel(myPreferences, channelId)) return false;
  const cutoff = Date.now() - SEVEN_DAYS;
  if (getPreferenceTime(myPreferences, Preferences.CATEGORY_CHANNEL_APPROXIMATE_VIEW_TIME, channelId) > cutoff)
    return false;
  const openTime = getPreferenceTime(myPreferences, Preferences.CATEGORY_CHANNEL_OPEN_TIME, channelId);
  if (channelId !== currentChannelId && channelArchiveTime > 0 && channelArchiveTime > openTime) return true;

  const autoClose = getPreferenceValue(
    myPreferences,
    Preferences.CATEGORY_SIDEBAR_SETTINGS,
    'close_unused_direct_messages',
  );
  if (autoClose && autoClose !== 'after_seven_days') return false;
  return (!channelActivity || channelActivity < cutoff) && openTime <= cutoff;
}
