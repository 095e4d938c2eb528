import { ChannelTypes } from '@/client/action-types/channels';
import { PostTypes } from '@/client/action-types/posts';
import { General } from '@/client/constants/general';
import { NotificationLevels, ViewTypes } from '@/client/constants/views';
import type { Dict } from '@/client/records';
import { combine, each, keyReducer, type With } from '@/store/reducers/create';
import { put } from '@/store/reducers/maps';
import { draftFiles, editDraft, openDraft } from '@/store/reducers/views/drafts';
import type { SelectChannel } from '@/store/reducers/views/selection';
import type { ChannelViewState, DraftEntry, DraftFile } from '@/store/state';

type Loading = With<{ loading: boolean }>;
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
  refreshing: keyReducer<boolean>(false, {
    [ViewTypes.SET_CHANNEL_REFRESHING]: (_, { loading }: Loading) => loading,
  }),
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
  retryFailed: keyReducer<boolean>(false, {
    [ViewTypes.SET_CHANNEL_RETRY_FAILED]: (_, { failed }: With<{ failed: boolean }>) => failed,
    ...each<boolean>([PostTypes.GET_POSTS_SUCCESS, PostTypes.GET_POSTS_SINCE_SUCCESS], 'initial'),
  }),
  loadMorePostsVisible: keyReducer<boolean>(true, {
    [ChannelTypes.SELECT_CHANNEL]: 'initial',
    [ViewTypes.SET_LOAD_MORE_POSTS_VISIBLE]: (_, { data }: With<{ data: boolean }>) => data,
  }),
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
