import { General, HOME_FEEDS } from '@/client/constants/general';
import { Posts } from '@/client/constants/posts';
import { createIdsSelector } from '@/common/selectors';
import { getAllChannels, getSubscribedChannels } from '@/entities/channels/selectors';
import { getAllPosts, getPostIdsInChannel, getWrittenPostIds } from '@/entities/posts/selectors';
import type { StoreState } from '@/store/state';

const NOTHING: readonly string[] = [];

/**
 * The user's own bulletins that a home feed does not have yet, so that whoever has written one sees it at once. A board
 * has its own from the start.
 */
export const getUnsentBulletinIds = (state: StoreState, channelId: string): readonly string[] =>
  HOME_FEEDS.includes(channelId) ? getUnsentFor(state, channelId) : NOTHING;

const getUnsentFor = createIdsSelector(
  [getWrittenPostIds, getPostIdsInChannel, getAllPosts, getAllChannels, getSubscribedChannels],
  (written, loaded, posts, channels, topics): readonly string[] =>
    written.filter((id) => {
      const post = posts[id];
      if (!post || post.root_id || post.state === Posts.POST_DELETED || loaded?.includes(id)) return false;
      return (channels[post.channel_id] ?? topics[post.channel_id])?.type === General.BB_CHANNEL;
    }),
);
