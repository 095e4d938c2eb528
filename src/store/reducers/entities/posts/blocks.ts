import { comparePosts, isPostPendingOrFailed } from '@/store/reducers/entities/posts/compare';
import type { PostMap } from '@/store/reducers/entities/posts/records';
import type { PostBlock } from '@/store/state';

/** What is not sent yet in front, then the newest first; ids without a post go last. */
export function sortOrder(order: string[], posts: PostMap): string[] {
  return [...order].sort((a, b) => {
    const [postA, postB] = [posts[a], posts[b]];
    return postA && postB ? comparePosts(postA, postB) : Number(!postA) - Number(!postB);
  });
}

export function removeNonRecentEmptyPostBlocks(blocks: PostBlock[]): PostBlock[] {
  return blocks.filter((block) => block.order.length > 0 || block.recent);
}

/** Both orders as one; the first one itself when the second adds nothing. */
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
export function getTimes({ order }: PostBlock, posts: PostMap): { newest: number; oldest: number } | null {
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
    .map((block) => ({ block, times: getTimes(block, posts) }))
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

/** The sorted order with one post more. Events arrive in order almost always, so this looks at the first ids only. */
export function insertPost(order: string[], id: string, posts: PostMap): string[] {
  const post = posts[id];
  const isBehind = (other: string) => {
    const known = posts[other];
    return post && known && comparePosts(post, known) <= 0;
  };
  const position = order.findIndex(isBehind);
  return position < 0 ? [...order, id] : [...order.slice(0, position), id, ...order.slice(position)];
}
