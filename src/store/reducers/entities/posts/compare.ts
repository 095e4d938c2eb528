import type { PostRecord } from '@/client/records';

/** Whether the server has not confirmed this copy. */
export function isPostPendingOrFailed(post: PostRecord): boolean {
  return Boolean(post.failed) || post.id === post.pending_post_id;
}

/** Unsent posts first, then the newest first. */
export function comparePosts(a: PostRecord, b: PostRecord): number {
  const unsentA = isPostPendingOrFailed(a);
  if (unsentA !== isPostPendingOrFailed(b)) return unsentA ? -1 : 1;
  return b.create_at - a.create_at;
}
