import { General } from '@/client/constants/general';
import type { PostRecord } from '@/client/records';
import { createIdsSelector } from '@/common/selectors';
import { getAllChannels, getSubscribedChannels } from '@/entities/channels/selectors';
import { comparePosts, isPostPendingOrFailed } from '@/entities/posts/helpers';
import { getAllPosts } from '@/entities/posts/selectors';
import { getCurrentUserId } from '@/entities/users/selectors';
import type { StoreState } from '@/store/state';

const ownBulletins = (isWanted: (post: PostRecord) => boolean) =>
  createIdsSelector(
    [getAllPosts, getAllChannels, getSubscribedChannels, getCurrentUserId],
    (posts, channels, topics, userId) =>
      Object.values(posts)
        .filter(
          (post) =>
            post.user_id === userId &&
            !post.root_id &&
            isWanted(post) &&
            (channels[post.channel_id] ?? topics[post.channel_id])?.type === General.BB_CHANNEL,
        )
        .sort(comparePosts)
        .map(({ id }) => id),
  );

const getUnsent = ownBulletins(isPostPendingOrFailed);
const getFailed = ownBulletins((post) => Boolean(post.failed));

/**
 * The user's own bulletins that the server does not have yet, so that whoever has written one sees what became of it.
 * One that is on its way stands only where it will stay.
 */
export const getUnsentBulletinIds = (state: StoreState, feedId: string): string[] =>
  feedId === General.HOME_CHANNEL_ID.DEFAULT ? getUnsent(state) : getFailed(state);
