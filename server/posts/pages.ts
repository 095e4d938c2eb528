import { General } from '@/client/constants/general';
import { Posts } from '@/client/constants/posts';
import type { ChannelRecord, OrderedPosts } from '@/client/records';
import { notFound } from '../errors';
import type { StoredPost, World } from '../world';
import { orderedPosts, sendablePost } from './answer';

type Paging = { page: number; perPage: number };

export const isHomeFeed = (id: string): boolean => Object.values<string>(General.HOME_CHANNEL_ID).includes(id);
export const isSystemPost = (post: StoredPost): boolean => post.type.startsWith(Posts.SYSTEM_MESSAGE_PREFIX);
const isBoard = (channel: ChannelRecord | undefined) => channel?.type === General.BB_CHANNEL;
const isBulletin = (post: StoredPost) => post.root_id === '' && post.delete_at === 0 && !isSystemPost(post);

/** Boards and home feeds list only the bulletins themselves, and their pages count from 1; page 0 is the first too. */
function cut(world: World, list: StoredPost[], { page, perPage }: Paging, board: boolean): OrderedPosts {
  const start = (board ? Math.max(page, 1) - 1 : page) * perPage;
  const next = list[start - 1]?.id;
  const prev = list[start + perPage]?.id;
  return orderedPosts(world, list.slice(start, start + perPage), next, prev);
}

/** Newest first. */
function listed(world: World, channel: ChannelRecord): StoredPost[] {
  const posts = world.postsIn(channel.id);
  const shown = isBoard(channel) ? posts.filter(isBulletin) : posts.filter((post) => post.delete_at === 0);
  return shown.reverse();
}

export function channelPage(world: World, channel: ChannelRecord, paging: Paging): OrderedPosts {
  return cut(world, listed(world, channel), paging, isBoard(channel));
}

/** The posts just before or just after another one. */
export function pageAround(
  world: World,
  channel: ChannelRecord,
  side: 'before' | 'after',
  postId: string,
  paging: Paging,
): OrderedPosts {
  const post = world.posts.get(postId);
  if (!post || post.channel_id !== channel.id) throw notFound('The post that the page starts from does not exist.');
  const list = listed(world, channel);
  const pageNumber = isBoard(channel) ? Math.max(paging.page, 1) - 1 : paging.page;
  const offset = pageNumber * paging.perPage;
  const older = list.findIndex((other) => other.create_at < post.create_at);
  const firstOlder = older < 0 ? list.length : older;
  const firstSame = list.findIndex((other) => other.create_at <= post.create_at);
  const end =
    side === 'before' ? firstOlder + offset + paging.perPage : (firstSame < 0 ? list.length : firstSame) - offset;
  const start = Math.max(side === 'before' ? firstOlder + offset : end - paging.perPage, 0);
  return orderedPosts(world, list.slice(start, Math.max(end, 0)), list[start - 1]?.id, list[Math.max(end, 0)]?.id);
}

/** What has changed since then. Deleted posts come along outside of `order`, so that the app can take them away. */
export function pageSince(world: World, channel: ChannelRecord, since: number): OrderedPosts {
  const changed = world.postsIn(channel.id).filter((post) => post.update_at >= since);
  const shown = changed.filter((post) => (isBoard(channel) ? isBulletin(post) : post.delete_at === 0));
  const page = orderedPosts(world, shown.reverse());
  for (const post of changed) page.posts[post.id] ??= sendablePost(world, post);
  return page;
}

const votes = (world: World, post: StoredPost): number => {
  const reactions = world.reactions.get(post.id) ?? [];
  return reactions.reduce((sum, { emoji_name }) => {
    return sum + (emoji_name === 'vote_up' ? 1 : 0) - (emoji_name === 'vote_down' ? 1 : 0);
  }, 0);
};

/** The bulletins of all boards that the user is in, newest first or liveliest first. */
export function homeFeed(world: World, userId: string, feedId: string, paging: Paging): OrderedPosts {
  const boards = world.channelsOf(userId).filter((channel) => isBoard(channel) && channel.delete_at === 0);
  const list = boards.flatMap((channel) => world.postsIn(channel.id).filter(isBulletin));
  list.sort((a, b) => b.create_at - a.create_at);
  if (feedId === General.HOME_CHANNEL_ID.HOT) {
    const heat = new Map(list.map((post) => [post, votes(world, post) + post.reply_count]));
    list.sort((a, b) => (heat.get(b) ?? 0) - (heat.get(a) ?? 0));
  }
  return cut(world, list, paging, true);
}
