import { Posts } from '@/client/constants/posts';
import { createIdsSelector } from '@/common/selectors';
import { getCurrentUserId } from '@/entities/base';
import { makeGetPostsForIds } from '@/entities/posts/selectors';
import { DATE_LINE } from '@/posts/list/row-ids';
import type { StoreState } from '@/store/state';

/** Keeps the lines of two posts apart that were written at the same time. */
const DATE_LINE_SUFFIX = '-index-';

/** The rows of a list of found posts: each post has a line with its date above it. */
export const makePreparePostIdsForSearchPosts = () => {
  const getPosts = makeGetPostsForIds();
  return createIdsSelector(
    [(state: StoreState, postIds: readonly string[] | null | undefined) => getPosts(state, postIds), getCurrentUserId],
    (posts, userId): string[] => {
      if (!userId) return [];
      return posts.flatMap((post, index) => {
        const isOwnDeleted = post?.state === Posts.POST_DELETED && post.user_id === userId;
        return post && !isOwnDeleted ? [`${DATE_LINE}${post.create_at}${DATE_LINE_SUFFIX}${index}`, post.id] : [];
      });
    },
  );
};
