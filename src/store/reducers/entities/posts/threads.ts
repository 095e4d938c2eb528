import { PostTypes } from '@/client/action-types/posts';
import { UserTypes } from '@/client/action-types/users';
import type { Dict, PostRecord } from '@/client/records';
import { each, keyReducer } from '@/store/reducers/create';
import {
  type ChannelGoneAction,
  channelGoneTypes,
  getDeletedRoots,
  isServerCopy,
  type PageAction,
  type PostAction,
  type PostMap,
  type PostsContext,
} from '@/store/reducers/entities/posts/records';
import { MapEdit, omit } from '@/store/reducers/maps';

type Threads = Dict<string[]>;

/** Lists replies under their roots; a server copy takes the place of its pending copy. */
function addReplies(state: Threads, replies: PostRecord[]): Threads {
  const threads = new MapEdit(state);
  for (const post of replies) {
    const ids = threads.get(post.root_id) ?? [];
    const others = isServerCopy(post) ? ids.filter((id) => id !== post.pending_post_id) : ids;
    const isKnown = others.includes(post.id);
    if (!isKnown || others.length !== ids.length) threads.set(post.root_id, isKnown ? others : [...others, post.id]);
  }
  return threads.result();
}

/** A thread ends with its root. Only answers that could not be sent are left, as in the channel. */
function endThread(state: Threads, rootId: string, posts: PostMap): Threads {
  const left = (state[rootId] ?? []).filter((id) => posts[id]?.failed);
  return left.length ? { ...state, [rootId]: left } : omit(state, rootId);
}

export const postsInThread = keyReducer<Threads, PostsContext>(
  {},
  {
    ...each<Threads, PostsContext>(
      [PostTypes.RECEIVED_NEW_POST, PostTypes.RECEIVED_POST],
      (state, { data }: PostAction, _before, posts) =>
        data.root_id && posts[data.id] ? addReplies(state, [data]) : state,
    ),
    [PostTypes.RECEIVED_POSTS]: (state, action, before) => {
      const sent = Object.values(action.data.posts).filter((post) => post.root_id && before[post.pending_post_id]);
      return getDeletedRoots(action, before).reduce(
        (threads, root) => endThread(threads, root.id, before),
        addReplies(state, sent),
      );
    },
    ...each<Threads, PostsContext>(
      [
        PostTypes.RECEIVED_POSTS_AFTER,
        PostTypes.RECEIVED_POSTS_BEFORE,
        PostTypes.RECEIVED_POSTS_IN_CHANNEL,
        PostTypes.RECEIVED_POSTS_SINCE,
      ],
      (state, { data }: PageAction) =>
        addReplies(
          state,
          Object.values(data.posts).filter((post) => post.root_id && !(post.delete_at > 0)),
        ),
    ),
    [PostTypes.RECEIVED_POSTS_IN_THREAD]: (state, { data, rootId }) =>
      addReplies(
        state,
        Object.values(data.posts).filter((post) => post.root_id === rootId),
      ),
    [PostTypes.POST_DELETED]: (state, { data }, before) => endThread(state, data.id, before),
    [PostTypes.POST_REMOVED]: (state, { data }, before) => {
      const ids = state[data.root_id];
      if (!data.root_id) return endThread(state, data.id, before);
      return ids?.includes(data.id) ? { ...state, [data.root_id]: ids.filter((id) => id !== data.id) } : state;
    },
    ...each<Threads, PostsContext>(channelGoneTypes, (state, { data }: ChannelGoneAction, before) =>
      data.viewArchivedChannels
        ? state
        : omit(state, ...Object.keys(state).filter((rootId) => before[rootId]?.channel_id === data.id)),
    ),
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  },
);
