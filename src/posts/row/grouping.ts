import { Posts } from '@/client/constants/posts';
import type { PostRecord } from '@/client/records';
import { fromAutoResponder, isFromWebhook, isSystemMessage } from '@/entities/posts/helpers';

/** What the app or the server says is nobody's own, whoever was the cause of it. */
export const isSaidBy = (userId: string, post: PostRecord): boolean =>
  post.user_id === userId && (!isSystemMessage(post) || fromAutoResponder(post));

/** Whether a post goes on with what its author has just said, so that name and picture need not be shown again. */
export function isConsecutivePost(post: PostRecord, previous: PostRecord | undefined): boolean {
  if (!previous || previous.user_id !== post.user_id) return false;
  if (post.create_at - previous.create_at > Posts.POST_COLLAPSE_TIMEOUT) return false;
  if ([post, previous].some((one) => isFromWebhook(one) || isSystemMessage(one))) return false;
  return previous.root_id === post.root_id || previous.id === post.root_id;
}

type Neighbours = {
  renderReplies?: boolean;
  previousPostId?: string | null;
  /** Missing when the row before is a line or several people who came and went. */
  previous: PostRecord | undefined;
  next: PostRecord | undefined;
};

export type ThreadPlace = { isLastReply: boolean; showsRoot: boolean };

/** Where a post stands in the run of replies that it is part of. A run that begins shows what it answers. */
export function getThreadPlace(post: PostRecord, neighbours: Neighbours): ThreadPlace {
  const { renderReplies, previousPostId, previous, next } = neighbours;
  const { root_id } = post;
  if (!renderReplies || !root_id) return { isLastReply: true, showsRoot: false };
  const followsThread = previous !== undefined && (previous.id === root_id || previous.root_id === root_id);
  return {
    isLastReply: next?.root_id !== root_id,
    showsRoot: Boolean(previousPostId) && !followsThread,
  };
}
