import { General, HOME_FEEDS } from '@/client/constants/general';
import type { Dict, PostRecord } from '@/client/records';
import { isPostPendingOrFailed } from '@/store/reducers/entities/posts/compare';
import { completePost } from '@/store/reducers/entities/posts/complete';
import type { FilesState, PartialState, PostBlock, PostsState, SearchState } from '@/store/state';

type Entities = NonNullable<PartialState['entities']>;
type LastChannels = Dict<string[]>;

/** The stored state as a start takes it over: only the newest posts of the channels that were visited last. */
export function cleanUpState(state: PartialState): PartialState {
  if (!state.entities || !state.views) return state;
  const hydrationComplete = state.views.root?.hydrationComplete || !state._persist;
  return {
    ...state,
    entities: {
      ...state.entities,
      ...trimPosts(state.entities, getLastChannelForTeam(state), state.views.post?.replyPostAction),
    },
    views: { ...state.views, root: { hydrationComplete } },
    ...(state.websocket && { websocket: closeConnection(state.websocket) }),
    _persist: { rehydrated: true },
  };
}

/** A connection that was open when the app ended is not open now, and what came since has been missed. */
function closeConnection(websocket: NonNullable<PartialState['websocket']>) {
  return websocket.connected
    ? { ...websocket, connected: false, lastDisconnectAt: websocket.lastConnectAt }
    : websocket;
}

/** Earlier versions kept one channel id a team in place of a list. */
export function getLastChannelForTeam(state: PartialState): LastChannels {
  const stored: Dict<string[] | string> = state.views?.team?.lastChannelForTeam ?? {};
  return Object.fromEntries(
    Object.entries(stored).map(([teamId, channels]) => [teamId, Array.isArray(channels) ? channels : [channels]]),
  );
}

export function getAllFromPostsInChannel(postsInChannel: Dict<PostBlock[]>): string[] {
  return Object.values(postsInChannel).flatMap((blocks) => blocks.flatMap((block) => block.order));
}

export function cleanUpPostsInChannel(
  postsInChannel: Dict<PostBlock[]>,
  lastChannelForTeam: LastChannels,
  wholeChannelId = '',
  maximum: number = General.PAGE_SIZE_DEFAULT,
): Dict<PostBlock[]> {
  const kept: Dict<PostBlock[]> = {};
  for (const channelId of Object.values(lastChannelForTeam).flat()) {
    const blocks = postsInChannel[channelId];
    const recent = blocks?.find((block) => block.recent);
    if (blocks && channelId === wholeChannelId) {
      kept[channelId] = blocks;
    } else if (recent) {
      kept[channelId] = [cut(recent, maximum)];
    }
  }
  return kept;
}

function cut(block: PostBlock, maximum: number): PostBlock {
  // A block that was cut no longer reaches the channel's first post.
  return block.order.length > maximum ? { ...block, order: block.order.slice(0, maximum), oldest: false } : block;
}

type Trimmed = { posts: Partial<PostsState>; files: Partial<FilesState>; search: Partial<SearchState> };

/** The posts worth keeping, with their files, reactions and threads. */
export function trimPosts(entities: Entities, lastChannelForTeam: LastChannels, answeredId?: string | null): Trimmed {
  const { posts: stored = {}, files: storedFiles = {}, search = {}, general = {} } = entities;
  const storedPosts = stored.posts ?? {};
  const { message_deletion_enabled, message_retention_cutoff = 0 } = general.dataRetentionPolicy ?? {};
  const cutoff = message_deletion_enabled ? message_retention_cutoff : 0;
  const unsent = new Set<string>();
  for (const id in storedPosts) {
    const post = storedPosts[id];
    if (post && isPostPendingOrFailed(post)) unsent.add(id);
  }
  const isKept = (id: string) => unsent.has(id) || (storedPosts[id]?.create_at ?? -1) >= cutoff;

  const postsInChannel = keepUnsent(
    stored.postsInChannel ?? {},
    {
      ...cleanUpPostsInChannel(stored.postsInChannel ?? {}, lastChannelForTeam),
      ...cleanUpFeeds(stored.postsInChannel ?? {}),
    },
    unsent,
  );
  for (const [channelId, blocks] of Object.entries(postsInChannel)) {
    if (blocks.some(({ order }) => !order.every(isKept))) {
      postsInChannel[channelId] = blocks.map((block) => ({ ...block, order: block.order.filter(isKept) }));
    }
  }

  const results = search.results ?? [];
  const flagged = search.flagged ?? [];
  const posts: Dict<PostRecord> = {};
  const reactions: PostsState['reactions'] = {};
  const files: FilesState['files'] = {};
  const fileIdsByPostId: FilesState['fileIdsByPostId'] = {};
  for (const id of [...getAllFromPostsInChannel(postsInChannel), ...results, ...flagged, ...unsent, answeredId ?? '']) {
    const post = storedPosts[id];
    if (!post || !isKept(id)) continue;
    // Nothing is being sent after a start. What was, can be sent again: the server knows the pending id.
    posts[id] = completePost(unsent.has(id) && !post.failed ? { ...post, failed: true } : post);
    copyEntry(stored.reactions, reactions, id);
    copyEntry(storedFiles.fileIdsByPostId, fileIdsByPostId, id);
    for (const fileId of fileIdsByPostId[id] ?? []) {
      copyEntry(storedFiles.files, files, fileId);
    }
  }

  return {
    posts: {
      posts,
      postsInChannel,
      postsInThread: keepThreads(stored.postsInThread ?? {}, posts),
      reactions,
      openGraph: stored.openGraph ?? {},
      selectedPostId: stored.selectedPostId ?? '',
      currentFocusedPostId: stored.currentFocusedPostId ?? '',
    },
    files: { files, fileIdsByPostId },
    search: { ...search, results, flagged },
  };
}

/** Only the posts that did not reach the server, with their files and their places in the lists. */
export function getUnsent({ posts = {}, files }: Entities): Pick<Trimmed, 'posts' | 'files'> {
  const all = Object.entries(posts.posts ?? {});
  const unsent = Object.fromEntries(all.filter(([, post]) => isPostPendingOrFailed(post)));
  const postsInChannel = keepUnsent(posts.postsInChannel ?? {}, {}, new Set(Object.keys(unsent)));
  const kept = trimPosts({ files, posts: { posts: unsent, postsInChannel, postsInThread: posts.postsInThread } }, {});
  return { posts: kept.posts, files: kept.files };
}

function copyEntry<T>(from: Dict<T> | undefined, to: Dict<T>, id: string): void {
  const value = from?.[id];
  if (value !== undefined) to[id] = value;
}

/** The home feeds belong to no team. Their next first page takes the place of what is kept here. */
function cleanUpFeeds(postsInChannel: Dict<PostBlock[]>): Dict<PostBlock[]> {
  const feeds = cleanUpPostsInChannel(postsInChannel, { '': [...HOME_FEEDS] });
  return Object.fromEntries(
    Object.entries(feeds).map(([id, blocks]) => [id, blocks.map((block) => ({ ...block, stored: true }))]),
  );
}

/** Posts that did not reach the server are nowhere else, so they stay however old or far away they are. */
export function keepUnsent(all: Dict<PostBlock[]>, kept: Dict<PostBlock[]>, unsent: Set<string>): Dict<PostBlock[]> {
  const next = { ...kept };
  for (const [channelId, blocks] of unsent.size ? Object.entries(all) : []) {
    const [block = { order: [], recent: true }] = kept[channelId] ?? [];
    const missing = blocks.flatMap(({ order }) => order.filter((id) => unsent.has(id) && !block.order.includes(id)));
    if (missing.length) next[channelId] = [{ ...block, order: [...missing, ...block.order] }];
  }
  return next;
}

/** Threads without a kept reply are loaded when they are opened. */
function keepThreads(postsInThread: Dict<string[]>, posts: Dict<PostRecord>): Dict<string[]> {
  const kept: Dict<string[]> = {};
  for (const [rootId, ids] of Object.entries(postsInThread)) {
    const held = ids.filter((id) => posts[id]);
    if (held.length) kept[rootId] = held.length === ids.length ? ids : held;
  }
  return kept;
}
