import { useState } from 'react';
import { shallowEqual, useSelector } from 'react-redux';
import type { PostRecord } from '@/client/records';
import { isChannelReadOnlyById } from '@/entities/channels/selectors';
import { isPostFlagged } from '@/entities/posts/helpers';
import { getPost, makeGetCommentCountForPost, makeIsPostCommentMention } from '@/entities/posts/selectors';
import { isUserBlocked } from '@/entities/preferences/helpers';
import { getMyPreferences } from '@/entities/preferences/selectors';
import { getCurrentUserId, getUser } from '@/entities/users/selectors';
import { getThreadPlace, isConsecutivePost } from '@/posts/row/grouping';
import type { PostItemProps } from '@/posts/row/PostItem';
import { isLandscape } from '@/shell/device/device';
import type { StoreState } from '@/store/state';

type Place = Pick<PostItemProps, 'postId' | 'post' | 'previousPostId' | 'nextPostId' | 'renderReplies'>;

/** What a row needs of the store; null for a post that is not there. */
export function usePostBinding({ postId = '', post: given, previousPostId, nextPostId, renderReplies }: Place) {
  const [getCommentCount] = useState(makeGetCommentCountForPost);
  const [isCommentMention] = useState(makeIsPostCommentMention);

  return useSelector((state: StoreState) => {
    const post: PostRecord | undefined = given ?? getPost(state, postId);
    if (!post) return null;
    const currentUserId = getCurrentUserId(state);
    const preferences = getMyPreferences(state);
    const previous = previousPostId ? getPost(state, previousPostId) : undefined;
    const next = nextPostId ? getPost(state, nextPostId) : undefined;
    const { showsRoot, ...place } = getThreadPlace(post, { renderReplies, previousPostId, previous, next });
    const isBot = Boolean(getUser(state, post.user_id)?.is_bot);
    return {
      ...place,
      post,
      isOwnerPost: post.user_id === currentUserId,
      channelIsReadOnly: isChannelReadOnlyById(state, post.channel_id),
      commentedOnPost: showsRoot ? (getPost(state, post.root_id) ?? null) : null,
      // An answer or a bot's post is worth a heading of its own.
      isMerged: isConsecutivePost(post, previous) && !isBot && getCommentCount(state, { post }) === 0,
      isFlagged: isPostFlagged(post.id, preferences),
      isBlocked: isUserBlocked(post.user_id, preferences),
      isCommentMention: isCommentMention(state, post.id),
      isLandscape: isLandscape(state),
    };
  }, shallowEqual);
}

export type PostBinding = NonNullable<ReturnType<typeof usePostBinding>>;
