import { createSelector } from 'reselect';
import type { ChannelRecord, Dict, UserRecord } from '@/client/records';
import { getCurrentChannelId, getCurrentUserId, getUsers } from '@/entities/base';
import { getUserIdFromChannelName } from '@/entities/channels/helpers';
import { getChannelByName } from '@/entities/channels/selectors';
import type { UnreadTotals } from '@/entities/channels/unreads';
import { getTeamByName } from '@/entities/teams/selectors';
import type { DraftEntry, DraftPlace, ListState, StoreState } from '@/store/state';

type Draft = Partial<DraftEntry> & Pick<DraftEntry, 'draft' | 'files'>;

/** One record for every place without a draft, so that its readers see no change. */
const emptyDraft: Draft = { draft: '', files: [] };

const getChannelDrafts = (state: StoreState): Dict<DraftEntry> => state.views.channel.drafts;
const getThreadDrafts = (state: StoreState): Dict<DraftEntry> => state.views.thread.drafts;

export const getDraftForChannel = (state: StoreState, channelId: string): Draft =>
  getChannelDrafts(state)[channelId] ?? emptyDraft;

export const getCurrentChannelDraft = (state: StoreState): Draft =>
  getDraftForChannel(state, getCurrentChannelId(state));

export const getThreadDraft = (state: StoreState, rootId: string): Draft =>
  getThreadDrafts(state)[rootId] ?? emptyDraft;

/** What is being written in a place: an answer to a post, else a message to the channel. */
export const getDraft = (state: StoreState, { channelId, rootId }: DraftPlace): Draft =>
  rootId ? getThreadDraft(state, rootId) : getDraftForChannel(state, channelId);

/** What tells of new messages: the number of mentions, -1 for a dot, 0 for nothing. */
export function toBadgeCount({ mentionCount, messageCount }: UnreadTotals): number {
  if (mentionCount) return mentionCount;
  return messageCount ? -1 : 0;
}

export const getProfileImageUri = (state: StoreState): string | undefined => state.views.user.profileImageUri;

const UNKNOWN: ListState = {};

/** How the loading of a channel's or home feed's posts stands. */
export const getListState = (state: StoreState, channelId: string): ListState =>
  state.views.channel.lists[channelId] ?? UNKNOWN;

type DirectChannel = Pick<ChannelRecord, 'name'> | null | undefined;

/** The other person of a direct channel, or oneself in a channel with oneself. */
export const getChannelMembersForDm = createSelector(
  [getUsers, getCurrentUserId, (_: StoreState, channel: DirectChannel) => channel?.name],
  (users, currentUserId, name): UserRecord[] => {
    const user = name ? users[getUserIdFromChannelName(currentUserId, name)] : undefined;
    return user ? [user] : [];
  },
);

export const getChannelNameForSearchAutocomplete = (state: StoreState, channelId: string): string =>
  state.entities.channels.channels[channelId]?.display_name || '';

export const getChannelReachable = (state: StoreState, channelName: string, teamName: string): ChannelRecord | null =>
  getTeamByName(state, teamName) ? getChannelByName(state, channelName) : null;
