import { PostTypes } from '@/client/action-types/posts';
import { UserTypes } from '@/client/action-types/users';
import type { AnyAction } from '@/client/actions/types';
import { HOME_FEEDS } from '@/client/constants/general';
import { Posts } from '@/client/constants/posts';
import type { Dict, PostRecord } from '@/client/records';
import { each, keyReducer } from '@/store/reducers/create';
import { isPostPendingOrFailed } from '@/store/reducers/entities/posts/compare';
import {
  type ChannelGoneAction,
  channelGoneTypes,
  hasServerTime,
  isServerCopy,
  type PostAction,
  type PostMap,
  type PostsContext,
} from '@/store/reducers/entities/posts/records';
import { change, keep } from '@/store/reducers/lists';
import { MapEdit, omit, put } from '@/store/reducers/maps';

// What would otherwise have to be looked for among all posts, each time that one of them changes. Neither index is
// stored: where it is missing, it is made from the posts.

type Index<T> = (state: T | undefined, action: AnyAction, before: PostMap, posts: PostMap) => T;

// --- When somebody last wrote in a channel, by the server's clock ---

/** The server does not count it as activity when people come and go. */
const ignoredTypes: ReadonlySet<string> = new Set(Posts.IGNORE_POST_TYPES);

function addTimes(state: Dict<number>, posts: Iterable<PostRecord>): Dict<number> {
  const times = new MapEdit(state);
  for (const post of posts) {
    if (post.create_at > (times.get(post.channel_id) ?? 0) && hasServerTime(post) && !ignoredTypes.has(post.type)) {
      times.set(post.channel_id, post.create_at);
    }
  }
  return times.result();
}

const followTimes = keyReducer<Dict<number>>(
  {},
  {
    ...each<Dict<number>>([PostTypes.RECEIVED_NEW_POST, PostTypes.RECEIVED_POST], (state, { data }: PostAction) =>
      addTimes(state, [data]),
    ),
    [PostTypes.RECEIVED_POSTS]: (state, { data }) => addTimes(state, Object.values(data.posts)),
    ...each<Dict<number>>(channelGoneTypes, (state, { data }: ChannelGoneAction) =>
      data.viewArchivedChannels ? state : omit(state, data.id),
    ),
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  },
);

export const lastPostTimes: Index<Dict<number>> = (state, action, before) =>
  followTimes(state ?? addTimes({}, Object.values(before)), action);

// --- What was written here and is not yet in a list as the server gives it ---

type Written = Dict<string[]>;

/** A post stands in its channel; one that answers no other may stand in the home feeds too. */
const listsOf = (post: PostRecord): string[] => [post.channel_id, ...(post.root_id ? [] : HOME_FEEDS)];

function addWritten(state: Written, post: PostRecord): Written {
  const written = new MapEdit(state);
  for (const listId of listsOf(post)) {
    const ids = written.get(listId) ?? [];
    if (!ids.includes(post.id)) written.set(listId, [post.id, ...ids]);
  }
  return written.result();
}

/** Each list changed; one that has become empty is gone. */
function changeWritten(state: Written, next: (ids: string[]) => string[]): Written {
  const written = new MapEdit(state);
  for (const [listId, ids] of Object.entries(state)) {
    const changed = next(ids);
    if (changed.length) written.set(listId, changed);
    else written.remove(listId);
  }
  return written.result();
}

/** The server's copies take the places of the pending ones, and what was removed is gone. */
function followPosts(state: Written, copies: readonly PostRecord[], posts: PostMap): Written {
  const sent = new Map(copies.filter(isServerCopy).map((post) => [post.pending_post_id, post.id]));
  return changeWritten(state, (ids) =>
    keep(
      change(ids, (id) => (posts[id] ? id : (sent.get(id) ?? id))),
      (id) => id in posts,
    ),
  );
}

const followWritten = keyReducer<Written, PostsContext>(
  {},
  {
    ...each<Written, PostsContext>(
      [PostTypes.RECEIVED_NEW_POST, PostTypes.RECEIVED_POST],
      (state, { data }: PostAction, _before, posts) =>
        posts[data.id] && isPostPendingOrFailed(data) ? addWritten(state, data) : followPosts(state, [data], posts),
    ),
    [PostTypes.RECEIVED_POSTS]: (state, { data }, _before, posts) =>
      followPosts(state, Object.values(data.posts), posts),
    /** A list that is loaded anew has what was sent. */
    [PostTypes.RECEIVED_POSTS_IN_CHANNEL]: (state, { channelId, recent }, _before, posts) => {
      const ids = state[channelId];
      const unsent = keep(ids ?? [], (id) => {
        const post = posts[id];
        return post !== undefined && isPostPendingOrFailed(post);
      });
      if (!recent || !ids) return state;
      return unsent.length ? put(state, channelId, unsent) : omit(state, channelId);
    },
    ...each<Written, PostsContext>([PostTypes.POST_REMOVED, ...channelGoneTypes], (state, _action, _before, posts) =>
      followPosts(state, [], posts),
    ),
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  },
);

export const writtenPostIds: Index<Written> = (state, action, before, posts) => {
  const unsent = state ? [] : Object.values(before).filter(isPostPendingOrFailed);
  const known = unsent.sort((a, b) => a.create_at - b.create_at).reduce(addWritten, state ?? {});
  return followWritten(known, action, before, posts);
};
