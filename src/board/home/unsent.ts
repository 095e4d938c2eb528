import { General } from '@/client/constants/general';
import { createIdsSelector } from '@/common/selectors';
import { getAllChannels, getSubscribedChannels } from '@/entities/channels/selectors';
import { comparePosts, isPostPendingOrFailed } from '@/entities/posts/helpers';
import { getAllPosts } from '@/entities/posts/selectors';
import { getCurrentUserId } from '@/entities/users/selectors';

/**
 * The user's own bulletins that the server does not have yet, so that whoever has written one sees what became of it.
 * The newest first.
 */
export const getUnsentBulletinIds = createIdsSelector(
  [getAllPosts, getAllChannels, getSubscribedChannels, getCurrentUserId],
  (posts, channels, topics, userId) =>
    Object.values(posts)
      .filter(
        (post) =>
          post.user_id === userId &&
          !post.root_id &&
          isPostPendingOrFailed(post) &&
          (channels[post.channel_id] ?? topics[post.channel_id])?.type === General.BB_CHANNEL,
      )
      .sort(comparePosts)
      .map(({ id }) => id),
);
