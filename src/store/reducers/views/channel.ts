import { ChannelTypes } from '@/client/action-types/channels';
import type { ActionOf } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { NotificationLevels, ViewTypes } from '@/client/constants/views';
import type { Dict } from '@/client/records';
import { combine, keepSame, keyReducer } from '@/store/reducers/create';
import { put } from '@/store/reducers/maps';
import { draftFiles, editDraft, openDraft } from '@/store/reducers/views/drafts';
import type { ChannelViewState, DraftEntry, ListState } from '@/store/state';

const editList = (lists: Dict<ListState>, channelId: string, changes: ListState): Dict<ListState> =>
  put(lists, channelId, keepSame(lists[channelId], { ...lists[channelId], ...changes }));

type KeptUnread = ChannelViewState['keepChannelIdAsUnread'];

/** A channel that is unread when it is opened stays listed among the unread ones while it is on screen. */
function keepUnread(kept: KeptUnread, { data, extra }: ActionOf<'SELECT_CHANNEL'>): KeptUnread {
  if (!extra) return data ? { id: data, hadMentions: false } : kept;
  const { channel, member } = extra;
  if (!channel || !member) return kept;
  const hadMentions = member.mention_count > 0;
  const hadMessages =
    member.notify_props?.mark_unread !== NotificationLevels.MENTION && channel.total_msg_count > member.msg_count;
  return hadMentions || hadMessages ? { id: member.channel_id, hadMentions } : null;
}

export const channel = combine<ChannelViewState>({
  displayName: keyReducer<string>('', {
    [ViewTypes.SET_CHANNEL_DISPLAY_NAME]: (_, { displayName }) => displayName || '',
    [ChannelTypes.SELECT_CHANNEL]: 'initial',
  }),
  drafts: keyReducer<Dict<DraftEntry>>(
    {},
    {
      [ViewTypes.POST_DRAFT_CHANGED]: (state, { channelId, draft }) => editDraft(state, channelId, { draft }),
      [ViewTypes.SET_POST_DRAFT]: (state, { channelId, draft, files }) =>
        editDraft(state, channelId, { draft, cursorPosition: 0, files }),
      [ChannelTypes.SELECT_CHANNEL]: (state, { data }) => openDraft(state, data),
      ...draftFiles(({ channelId, rootId }) => (rootId ? undefined : channelId)),
    },
  ),
  loading: keyReducer<boolean>(false, {
    [ViewTypes.SET_CHANNEL_LOADER]: (_, { loading }) => loading,
  }),
  lists: keyReducer<Dict<ListState>>(
    {},
    {
      [ViewTypes.SET_CHANNEL_REFRESHING]: (state, { channelId, loading }) =>
        editList(state, channelId, { refreshing: loading }),
      [ViewTypes.SET_CHANNEL_RETRY_FAILED]: (state, { channelId, failed }) => editList(state, channelId, { failed }),
      [ViewTypes.SET_LOAD_MORE_POSTS_VISIBLE]: (state, { channelId, data }) =>
        editList(state, channelId, { hasMore: data }),
    },
  ),
  loadingPosts: keyReducer<Dict<boolean>>(
    {},
    {
      [ViewTypes.LOADING_POSTS]: (state, { channelId, data }) => put(state, channelId, data),
    },
  ),
  lastGetPosts: keyReducer<Dict<number>>(
    {},
    {
      [ViewTypes.RECEIVED_POSTS_FOR_CHANNEL_AT_TIME]: (state, { channelId, time }) => put(state, channelId, time),
    },
  ),
  lastChannelViewTime: keyReducer<Dict<number>>(
    {},
    {
      [ChannelTypes.SELECT_CHANNEL]: (state, { data, extra }) =>
        extra?.member ? put(state, data, extra.member.last_viewed_at) : state,
      [ChannelTypes.POST_UNREAD_SUCCESS]: (state, { data }) => put(state, data.channelId, data.lastViewedAt),
      [ChannelTypes.RECEIVED_LAST_VIEWED_AT]: (state, { data }) => put(state, data.channel_id, data.last_viewed_at),
    },
  ),
  keepChannelIdAsUnread: keyReducer<KeptUnread>(null, {
    [ChannelTypes.SELECT_CHANNEL]: keepUnread,
    [ViewTypes.RECEIVED_FOCUSED_POST]: (state, { channelId }) => (state?.id === channelId ? state : null),
  }),
  homeChannelId: keyReducer<string>(General.HOME_CHANNEL_ID.DEFAULT, {
    [ChannelTypes.SORT_CHANNEL]: (_, { data }) => data || General.HOME_CHANNEL_ID.DEFAULT,
  }),
});
