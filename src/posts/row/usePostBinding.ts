import { useRef } from 'react';
import { shallowEqual, useSelector } from 'react-redux';
import { Posts } from '@/client/constants/posts';
import type { PostRecord } from '@/client/records';
import { getCurrentUserId } from '@/entities/base';
import { getConfig } from '@/entities/general/selectors';
import { isPostEphemeral, isPostFlagged } from '@/entities/posts/helpers';
import { getPost, getPostsInThread, getReactionsForPosts, makeIsPostCommentMention } from '@/entities/posts/selectors';
import { isUserBlocked } from '@/entities/preferences/helpers';
import { getMyPreferences, getTeammateNameDisplaySetting, getTheme } from '@/entities/preferences/selectors';
import { displayUsername } from '@/entities/users/helpers';
import { getUser } from '@/entities/users/selectors';
import { getThreadPlace, isConsecutivePost, isSaidBy } from '@/posts/row/grouping';
import type { PostItemProps } from '@/posts/row/PostItem';
import { getSendingState } from '@/posts/row/sending';
import { isLandscape } from '@/shell/device/device';
import type { StoreState } from '@/store/state';
import { getClock } from '@/ui/dates/clock';

type Place = Pick<PostItemProps, 'postId' | 'post' | 'previousPostId' | 'nextPostId' | 'renderReplies'>;

/** A deleted reply is still one; a hint that only this device shows is not. */
const isReply = (post: PostRecord): boolean =>
  post.root_id !== '' && (post.state === Posts.POST_DELETED || !isPostEphemeral(post));

const hasReactions = (state: StoreState, post: PostRecord): boolean => {
  const reactions = getReactionsForPosts(state)[post.id];
  return post.has_reactions || (reactions !== undefined && Object.keys(reactions).length > 0);
};

const hasReplies = (state: StoreState, postId: string): boolean =>
  (getPostsInThread(state)[postId] ?? []).some((id) => {
    const reply = getPost(state, id);
    return reply !== undefined && !isPostEphemeral(reply);
  });

/**
 * All that a row needs of the store, so that a plain message asks it but once; null for a post that is not there. The
 * parts of a row are handed what they need. Only what few posts have asks the store for itself.
 */
export function usePostBinding({ postId = '', post: given, previousPostId, nextPostId, renderReplies }: Place) {
  const isCommentMention = useRef<ReturnType<typeof makeIsPostCommentMention>>(undefined);

  return useSelector((state: StoreState) => {
    const post: PostRecord | undefined = given ?? getPost(state, postId);
    if (!post) return null;
    const preferences = getMyPreferences(state);
    const previous = previousPostId ? getPost(state, previousPostId) : undefined;
    const next = nextPostId ? getPost(state, nextPostId) : undefined;
    const { showsRoot, isLastReply } = getThreadPlace(post, { renderReplies, previousPostId, previous, next });
    const isReplyPost = Boolean(renderReplies) && isReply(post);
    const author = getUser(state, post.user_id);
    const isOwnerPost = isSaidBy(getCurrentUserId(state), post);
    // An answer or a bot's post is worth a heading of its own.
    const isMerged = isConsecutivePost(post, previous) && !author?.is_bot && !hasReplies(state, post.id);
    const hasHeading = !isOwnerPost && !isMerged;
    isCommentMention.current ??= isReplyPost ? makeIsPostCommentMention() : undefined;
    return {
      post,
      theme: getTheme(state),
      isLandscape: isLandscape(state),
      clock: getClock(state),
      sending: getSendingState(post, Date.now()),
      isOwnerPost,
      isMerged,
      isFlagged: isPostFlagged(post.id, preferences),
      isBlocked: isUserBlocked(post.user_id, preferences),
      isReplyPost,
      isLastReply,
      isCommentMention: isReplyPost && Boolean(isCommentMention.current?.(state, post.id)),
      commentedOnPost: showsRoot ? (getPost(state, post.root_id) ?? null) : null,
      hasReactions: hasReactions(state, post),
      // Of the heading. Without one the name is only heard.
      author: hasHeading ? author : undefined,
      displayName: !isOwnerPost && author ? displayUsername(author, getTeammateNameDisplaySetting(state)) : '',
      hasReplies: hasHeading && hasReplies(state, post.id),
      overridesName: hasHeading && getConfig(state).EnablePostUsernameOverride === 'true',
    };
  }, shallowEqual);
}

export type PostBinding = NonNullable<ReturnType<typeof usePostBinding>>;
