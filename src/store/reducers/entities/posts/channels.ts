import { PostTypes } from '@/client/action-types/posts';
import { UserTypes } from '@/client/action-types/users';
import { General, HOME_FEEDS } from '@/client/constants/general';
import type { Dict, OrderedPosts, PostRecord } from '@/client/records';
import { deepEqual } from '@/common/objects';
import { each, keyReducer, type With } from '@/store/reducers/create';
import {
  getTimes,
  insertPost,
  mergePostBlocks,
  removeNonRecentEmptyPostBlocks,
  sortOrder,
} from '@/store/reducers/entities/posts/blocks';
import { isPostPendingOrFailed } from '@/store/reducers/entities/posts/compare';
import {
  type ChannelGoneAction,
  channelGoneTypes,
  getDeletedRoots,
  goesWithRoot,
  isServerCopy,
  type PostAction,
  type PostMap,
  type PostsContext,
} from '@/store/reducers/entities/posts/records';
import { without } from '@/store/reducers/lists';
import { omit } from '@/store/reducers/maps';
import type { PostBlock } from '@/store/state';

type Channels = Dict<PostBlock[]>;
type ChannelPageAction = With<{ data: OrderedPosts; channelId: string }>;

const isRecent = (block: PostBlock) => block.recent;

function withBlock(channels: Channels, channelId: string, index: number, changes: Partial<PostBlock>): Channels {
  const blocks = (channels[channelId] ?? []).map((block, i) => (i === index ? { ...block, ...changes } : block));
  return { ...channels, [channelId]: blocks };
}

/** Puts the server's copy of a sent post in place of its pending copy, wherever the copy came from. */
function replacePendingCopy(channels: Channels, post: PostRecord, posts: PostMap): Channels {
  const index = isServerCopy(post)
    ? (channels[post.channel_id] ?? []).findIndex((block) => block.order.includes(post.pending_post_id))
    : -1;
  const block = channels[post.channel_id]?.[index];
  if (!block) return channels;
  const others = without(block.order, post.pending_post_id);
  const isKnown = others.includes(post.id) || !posts[post.id];
  return withBlock(channels, post.channel_id, index, { order: isKnown ? others : insertPost(others, post.id, posts) });
}

function receiveNewPost(state: Channels, { data: post }: PostAction, _before: PostMap, posts: PostMap): Channels {
  const channels = replacePendingCopy(state, post, posts);
  const blocks = channels[post.channel_id];
  if (!blocks || !posts[post.id]) return channels;
  const index = blocks.findIndex(isRecent);
  const block = blocks[index];
  if (!block) return { ...channels, [post.channel_id]: [...blocks, { order: [post.id], recent: true }] };
  // One that is sent again is the newest then.
  const others = isPostPendingOrFailed(post) ? without(block.order, post.id) : block.order;
  if (others.includes(post.id)) return channels;
  return withBlock(channels, post.channel_id, index, { order: insertPost(others, post.id, posts) });
}

function receivePage(
  state: Channels,
  { channelId, data, recent, oldest }: ChannelPageAction & { recent?: boolean; oldest?: boolean },
  _before: PostMap,
  posts: PostMap,
): Channels {
  const blocks = state[channelId];
  if (!data.order.length && blocks) {
    // What could not be sent may be all that the channel has.
    const newest = recent && oldest ? blocks.findIndex((block) => block.recent && !block.oldest) : -1;
    return newest < 0 ? state : withBlock(state, channelId, newest, { oldest: true });
  }
  const page: PostBlock = { order: data.order, recent: Boolean(recent), oldest: Boolean(oldest) };
  if (HOME_FEEDS.includes(channelId)) {
    const feed = blocks?.find(isRecent);
    const next = renewFeed(feed, page);
    return deepEqual(feed, next) ? state : { ...state, [channelId]: [next] };
  }
  const index = recent ? (blocks ?? []).findIndex(isRecent) : -1;
  const current = blocks?.[index];
  if (!blocks || !current) return { ...state, [channelId]: mergePostBlocks([...(blocks ?? []), page], posts) };
  if (
    current.order.length === page.order.length &&
    current.order[0] === page.order[0] &&
    current.order.at(-1) === page.order.at(-1)
  ) {
    return state;
  }
  // What is not sent yet stays in the newest block, also when posts are missing between the two.
  const unsent = current.order.filter((id) => {
    const post = posts[id];
    return post && isPostPendingOrFailed(post) && !page.order.includes(id);
  });
  const older = { ...current, order: current.order.filter((id) => !unsent.includes(id)), recent: false };
  const next = blocks.map((block, i) => (i === index ? older : block));
  return { ...state, [channelId]: mergePostBlocks([...next, { ...page, order: [...unsent, ...page.order] }], posts) };
}

/**
 * A home feed is one block, in the server's order. Its first page comes in front of what is loaded, and in place
 * of it when posts are missing between the two or the feed is from before the start.
 */
function renewFeed(feed: PostBlock | undefined, page: PostBlock): PostBlock {
  const known = new Set(page.order);
  const rest = feed?.order.filter((id) => !known.has(id)) ?? [];
  if (!feed || feed.stored || rest.length === feed.order.length) return page;
  return { ...page, order: [...page.order, ...rest], oldest: page.oldest || feed.oldest };
}

/** Takes posts out of a channel and out of the home feeds, which may show them too. */
function removeIds(state: Channels, channelId: string, isGone: (id: string) => boolean): Channels {
  let channels = state;
  for (const id of [channelId, ...HOME_FEEDS]) {
    const blocks = channels[id];
    if (blocks?.some((block) => block.order.some(isGone))) {
      const next = blocks.map((block) =>
        block.order.some(isGone) ? { ...block, order: block.order.filter((other) => !isGone(other)) } : block,
      );
      channels = { ...channels, [id]: removeNonRecentEmptyPostBlocks(next) };
    }
  }
  return channels;
}

function addBlock(state: Channels, channelId: string, block: PostBlock, posts: PostMap): Channels {
  return { ...state, [channelId]: mergePostBlocks([...(state[channelId] ?? []), block], posts) };
}

export const postsInChannel = keyReducer<Channels, PostsContext>(
  {},
  {
    [PostTypes.RECEIVED_NEW_POST]: receiveNewPost,
    [PostTypes.RECEIVED_POST]: (state, { data }, _before, posts) => replacePendingCopy(state, data, posts),
    [PostTypes.RECEIVED_POSTS]: (state, action, before, posts) => {
      const sent = Object.values(action.data.posts).filter((post) => before[post.pending_post_id]);
      const channels = sent.reduce((next, post) => replacePendingCopy(next, post, posts), state);
      return getDeletedRoots(action, before).reduce(
        (next, root) => removeIds(next, root.channel_id, (id) => goesWithRoot(before[id], root.id)),
        channels,
      );
    },
    [PostTypes.RECEIVED_POSTS_IN_CHANNEL]: receivePage,
    [PostTypes.RECEIVED_POSTS_PER_PAGE]: (state, { channelId, data }) => {
      if (!data.order.length) return state;
      // Numbered pages continue the block that reaches the newest post; others come from single posts that were opened.
      const index = Math.max(0, state[channelId]?.findIndex(isRecent) ?? 0);
      const block = state[channelId]?.[index];
      if (!block) return { ...state, [channelId]: [] };
      return withBlock(state, channelId, index, { order: [...new Set([...block.order, ...data.order])] });
    },
    [PostTypes.RECEIVED_POSTS_AFTER]: (state, { channelId, data, afterPostId, recent }, _before, posts) =>
      data.order.length
        ? addBlock(state, channelId, { order: [...data.order, afterPostId], recent: Boolean(recent) }, posts)
        : state,
    [PostTypes.RECEIVED_POSTS_BEFORE]: (state, { channelId, data, beforePostId, oldest }, _before, posts) => {
      const block = { order: [beforePostId, ...data.order], recent: false, oldest: Boolean(oldest) };
      return data.order.length ? addBlock(state, channelId, block, posts) : state;
    },
    [PostTypes.RECEIVED_POSTS_SINCE]: (state, { channelId, data }, _before, posts) => {
      const index = (state[channelId] ?? []).findIndex(isRecent);
      const block = state[channelId]?.[index];
      if (!block) return state;
      const from = getTimes(block, posts)?.oldest ?? 0;
      const known = new Set(block.order);
      // What is not sent has no other place, however old it is.
      const isNews = (post?: PostRecord) => post && (post.create_at > from || isPostPendingOrFailed(post));
      const added = data.order.filter((id) => !known.has(id) && isNews(posts[id]));
      return added.length
        ? withBlock(state, channelId, index, { order: sortOrder([...added, ...block.order], posts) })
        : state;
    },
    /** Only for posts of a board: whoever sends this knows the channel. Replies have no place in the feed. */
    [PostTypes.RECEIVED_POST_IN_DEFAULT_BULLETIN]: (state, { data: post }) => {
      const feedId = General.HOME_CHANNEL_ID.DEFAULT;
      const index = (state[feedId] ?? []).findIndex(isRecent);
      const order = state[feedId]?.[index]?.order;
      if (!order || post.root_id || order.includes(post.id)) return state;
      return withBlock(state, feedId, index, { order: [post.id, ...order] });
    },
    [PostTypes.POST_DELETED]: (state, { data }, before) =>
      removeIds(state, data.channel_id, (id) => goesWithRoot(before[id], data.id)),
    [PostTypes.POST_REMOVED]: (state, { data }, before) =>
      removeIds(state, data.channel_id, (id) => id === data.id || goesWithRoot(before[id], data.id)),
    ...each<Channels, PostsContext>(channelGoneTypes, (state, { data }: ChannelGoneAction, before) =>
      data.viewArchivedChannels
        ? state
        : omit(
            removeIds(state, data.id, (id) => before[id]?.channel_id === data.id),
            data.id,
          ),
    ),
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  },
);
