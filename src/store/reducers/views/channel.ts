import { ChannelTypes } from '@/client/action-types/channels';
import { General } from '@/client/constants/general';
import { NotificationLevels, ViewTypes } from '@/client/constants/views';
import type { Dict } from '@/client/records';
import { combine, keepSame, keyReducer, type With } from '@/store/reducers/create';
import { put } from '@/store/reducers/maps';
import { draftFiles, editDraft, openDraft } from '@/store/reducers/views/drafts';
import type { SelectChannel } from '@/store/reducers/views/selection';
import type { ChannelViewState, DraftEntry, DraftFile, ListState } from '@/store/state';

type Loading = With<{ loading: boolean }>;
type OfList = With<{ channelId: string }>;

const editList = (lists: Dict<ListState>, channelId: string, changes: ListState): Dict<ListState> =>
  put(lists, channelId, keepSame(lists[channelId], { ...lists[channelId], ...changes }));

type KeptUnread = ChannelViewState['keepChannelIdAsUnread'];

/** A channel that is unread when it is opened stays listed among the unread ones while it is on screen. */
function keepUnread(kept: KeptUnread, { data, extra }: SelectChannel): KeptUnread {
  if (!extra) {
    return data ? { id: data, hadMentions: false } : kept;
  }
  const { channel, member } = extra;
  if (!channel || !member) {
    return kept;
  }
  const hadMentions = member.mention_count > 0;
  const hadMessages =
    member.notify_props?.mark_unread !== NotificationLevels.MENTION && channel.total_msg_count > member.msg_count;
  return hadMentions || hadMessages ? { id: member.channel_id, hadMentions } : null;
}

export const channel = combine<ChannelViewState>({
  displayName: keyReducer<string>('', {
    [ViewTypes.SET_CHANNEL_DISPLAY_NAME]: (_, { displayName }: With<{ displayName?: string }>) => displayName || '',
    [ChannelTypes.SELECT_CHANNEL]: 'initial',
  }),
  drafts: keyReducer<Dict<DraftEntry>>(
    {},
    {
      [ViewTypes.POST_DRAFT_CHANGED]: (state, { channelId, draft }: With<{ channelId: string; draft: string }>) =>
        editDraft(state, channelId, { draft }),
      [ViewTypes.SET_POST_DRAFT]: (
        state,
        { channelId, draft, files }: With<{ channelId: string; draft: string; files: DraftFile[] }>,
      ) => editDraft(state, channelId, { draft, cursorPosition: 0, files }),
      [ChannelTypes.SELECT_CHANNEL]: (state, { data }: SelectChannel) => openDraft(state, data),
      ...draftFiles(({ channelId, rootId }) => (rootId ? undefined : channelId)),
    },
  ),
  loading: keyReducer<boolean>(false, {
    [ViewTypes.SET_CHANNEL_LOADER]: (_, { loading }: Loading) => loading,
  }),
  lists: keyReducer<Dict<ListState>>(
    {},
    {
      [ViewTypes.SET_CHANNEL_REFRESHING]: (state, { channelId, loading }: Loading & OfList) =>
        editList(state, channelId, { refreshing: loading }),
      [ViewTypes.SET_CHANNEL_RETRY_FAILED]: (state, { channelId, failed }: With<{ failed: boolean }> & OfList) =>
        editList(state, channelId, { failed }),
      [ViewTypes.SET_LOAD_MORE_POSTS_VISIBLE]: (state, { channelId, data }: With<{ data: boolean }> & OfList) =>
        editList(state, channelId, { hasMore: data }),
    },
  ),
  loadingPosts: keyReducer<Dict<boolean>>(
    {},
    {
      [ViewTypes.LOADING_POSTS]: (state, { channelId, data }: With<{ channelId: string; data: boolean }>) =>
        put(state, channelId, data),
    },
  ),
  lastGetPosts: keyReducer<Dict<number>>(
    {},
    {
      [ViewTypes.RECEIVED_POSTS_FOR_CHANNEL_AT_TIME]: (
        state,
        { channelId, time }: With<{ channelId: string; time: number }>,
      ) => put(state, channelId, time),
    },
  ),
  lastChannelViewTime: keyReducer<Dict<number>>(
    {},
    {
      [ChannelTypes.SELECT_CHANNEL]: (state, { data, extra }: SelectChannel) =>
        extra?.member ? put(state, data, extra.member.last_viewed_at) : state,
      [ChannelTypes.POST_UNREAD_SUCCESS]: (
        state,
        { data }: With<{ data: { channelId: string; lastViewedAt: number } }>,
      ) => put(state, data.channelId, data.lastViewedAt),
    },
  ),
  keepChannelIdAsUnread: keyReducer<KeptUnread>(null, {
    [ChannelTypes.SELECT_CHANNEL]: keepUnread,
    [ViewTypes.RECEIVED_FOCUSED_POST]: (state, { channelId }: With<{ channelId?: string }>) =>
      state?.id === channelId ? state : null,
  }),
  homeChannelId: keyReducer<string>(General.HOME_CHANNEL_ID.DEFAULT, {
    [ChannelTypes.SORT_CHANNEL]: (_, { data }: With<{ data?: string }>) => data || General.HOME_CHANNEL_ID.DEFAULT,
  }),
});
