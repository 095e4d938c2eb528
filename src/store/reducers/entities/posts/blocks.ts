import { comparePosts, isPostPendingOrFailed } from '@/store/reducers/entities/posts/compare';
import type { PostMap } from '@/store/reducers/entities/posts/records';
import type { PostBlock } from '@/store/state';

export function sortOrder(order: string[], posts: PostMap): string[] {
  return [...order].sort((a, b) => {
    const [postA, postB] = [posts[a], posts[b]];
    return postA && postB ? comparePosts(postA, postB) : 0;
  });
}

export function removeNonRecentEmptyPostBlocks(blocks: PostBlock[]): PostBlock[] {
  return blocks.filter((block) => block.order.length > 0 || block.recent);
}

/** Both orders as one, what is not sent yet in front; the first one itself when the second adds nothing. */
export function mergePostOrder(left: string[], right: string[], posts: PostMap): string[] {
  const known = new Set(left);
  const added = right.filter((id) => !known.has(id));
  if (!added.length) return left;
  return sortOrder([...left, ...added], posts);
}

/**
 * The times between which a block has no gaps. Unsent posts say nothing about that: they carry the time of
 * this device and stay in the newest block however old they are.
 */
function timesOf({ order }: PostBlock, posts: PostMap): { newest: number; oldest: number } | null {
  const isSent = (id: string) => {
    const post = posts[id];
    return post !== undefined && !isPostPendingOrFailed(post);
  };
  const newest = posts[order.find(isSent) ?? ''];
  const oldest = posts[order.findLast(isSent) ?? ''];
  return newest && oldest ? { newest: newest.create_at, oldest: oldest.create_at } : null;
}

/** Joins blocks that touch or overlap. Answers the same list when there was nothing to join or drop. */
export function mergePostBlocks(blocks: PostBlock[], posts: PostMap): PostBlock[] {
  const timed = removeNonRecentEmptyPostBlocks(blocks)
    .map((block) => ({ block, times: timesOf(block, posts) }))
    .sort((a, b) => (b.times?.newest ?? Number.MAX_VALUE) - (a.times?.newest ?? Number.MAX_VALUE));
  const merged: typeof timed = [];
  for (const next of timed) {
    const last = merged.at(-1);
    if (last?.times && next.times && last.times.oldest <= next.times.newest) {
      merged[merged.length - 1] = {
        block: {
          order: mergePostOrder(last.block.order, next.block.order, posts),
          recent: last.block.recent || next.block.recent,
          oldest: last.block.oldest || next.block.oldest,
        },
        times: { newest: last.times.newest, oldest: Math.min(last.times.oldest, next.times.oldest) },
      };
    } else {
      merged.push(next);
    }
  }
  return merged.length === 0 || merged.length === blocks.length ? blocks : merged.map(({ block }) => block);
}

/**
 * The order with a post put in by its time among the sent ones. Events arrive in order almost always, so this
 * looks at the first ids only.
 */
export function insertByTime(order: string[], id: string, posts: PostMap): string[] {
  const time = posts[id]?.create_at ?? 0;
  let position = 0;
  for (const [index, other] of order.entries()) {
    const post = posts[other];
    if (!post) continue;
    if (!isPostPendingOrFailed(post) && post.create_at <= time) break;
    position = index + 1;
  }
  return [...order.slice(0, position), id, ...order.slice(position)];
}
