import type { PostRecord } from '@/client/records';

/** A message that has been on its way for so long counts as failed, although it may still arrive. */
const PENDING_TIME = 20_000;

export function getSendingState(post: PostRecord, now: number): 'sent' | 'pending' | 'failed' {
  if (post.failed) return 'failed';
  if (!post.pending_post_id || post.id !== post.pending_post_id) return 'sent';
  return now - post.create_at > PENDING_TIME ? 'failed' : 'pending';
}
