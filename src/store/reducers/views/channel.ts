import { General } from '@/client/constants/general';
import { combine, keyReducer } from '@/store/reducers/create';
import type { ChannelViewState } from '@/store/state';

export const channel = combine<ChannelViewState>({
  displayName: keyReducer<ChannelViewState['displayName']>('', {}),
  drafts: keyReducer<ChannelViewState['drafts']>({}, {}),
  loading: keyReducer<ChannelViewState['loading']>(false, {}),
  refreshing: keyReducer<ChannelViewState['refreshing']>(false, {}),
  loadingPosts: keyReducer<ChannelViewState['loadingPosts']>({}, {}),
  lastGetPosts: keyReducer<ChannelViewState['lastGetPosts']>({}, {}),
  retryFailed: keyReducer<ChannelViewState['retryFailed']>(false, {}),
  loadMorePostsVisible: keyReducer<ChannelViewState['loadMorePostsVisible']>(true, {}),
  lastChannelViewTime: keyReducer<ChannelViewState['lastChannelViewTime']>({}, {}),
  keepChannelIdAsUnread: keyReducer<ChannelViewState['keepChannelIdAsUnread']>(null, {}),
  homeChannelId: keyReducer<ChannelViewState['homeChannelId']>(General.HOME_CHANNEL_ID.DEFAULT, {}),
});
