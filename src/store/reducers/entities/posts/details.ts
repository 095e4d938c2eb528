import { GeneralTypes } from '@/client/action-types/general';
import { PostTypes } from '@/client/action-types/posts';
import { UserTypes } from '@/client/action-types/users';
import { Posts } from '@/client/constants/posts';
import type { Dict, OpenGraphRecord, PostRecord, ReactionRecord } from '@/client/records';
import { deepEqual } from '@/common/objects';
import { each, keyReducer } from '@/store/reducers/create';
import { isServerCopy, type PostAction } from '@/store/reducers/entities/posts/records';
import { without } from '@/store/reducers/lists';
import { MapEdit, omit, put } from '@/store/reducers/maps';
import type { MessagesHistory } from '@/store/state';

// --- Posts being sent ---

export const handlePendingPosts = keyReducer<string[]>([], {
  [PostTypes.RECEIVED_NEW_POST]: (state, { data }) => {
    // Another window may hand over what it could not send.
    if (isServerCopy(data) || data.failed) return without(state, data.pending_post_id);
    return data.pending_post_id && !state.includes(data.pending_post_id) ? [...state, data.pending_post_id] : state;
  },
  [PostTypes.RECEIVED_POST]: (state, { data }) => without(state, data.pending_post_id),
  [PostTypes.POST_REMOVED]: (state, { data }) => without(state, data.id),
});

// --- Selections ---

export const selectedPostId = keyReducer<string>('', {
  [PostTypes.RECEIVED_POST_SELECTED]: (_state, { data }) => data,
  [UserTypes.LOGOUT_SUCCESS]: 'initial',
});

export const currentFocusedPostId = keyReducer<string>('', {
  [PostTypes.RECEIVED_FOCUSED_POST]: (_state, { data }) => data,
  [UserTypes.LOGOUT_SUCCESS]: 'initial',
});

// --- Reactions ---

type Reactions = Dict<Dict<ReactionRecord>>;

const keyOf = (reaction: Pick<ReactionRecord, 'user_id' | 'emoji_name'>) =>
  `${reaction.user_id}-${reaction.emoji_name}`;

/** A list that says what is known already leaves the map as it is, so that nothing is drawn again. */
function setReactions(reactions: MapEdit<Dict<ReactionRecord>>, postId: string, list: ReactionRecord[]): void {
  const next = Object.fromEntries(list.map((reaction) => [keyOf(reaction), reaction]));
  if (!deepEqual(reactions.get(postId) ?? {}, next)) reactions.set(postId, next);
}

function storePostReactions(state: Reactions, posts: PostRecord[]): Reactions {
  const reactions = new MapEdit(state);
  for (const post of posts) {
    if (post.metadata?.reactions && !(post.delete_at > 0)) setReactions(reactions, post.id, post.metadata.reactions);
  }
  return reactions.result();
}

export const reactions = keyReducer<Reactions>(
  {},
  {
    [PostTypes.RECEIVED_REACTIONS]: (state, { data, postId }) => {
      const reactions = new MapEdit(state);
      setReactions(reactions, postId, data);
      return reactions.result();
    },
    [PostTypes.RECEIVED_REACTION]: (state, { data }) =>
      put(state, data.post_id, { ...state[data.post_id], [keyOf(data)]: data }),
    [PostTypes.REACTION_DELETED]: (state, { data }) => {
      const held = state[data.post_id];
      return held && keyOf(data) in held ? put(state, data.post_id, omit(held, keyOf(data))) : state;
    },
    ...each<Reactions>([PostTypes.RECEIVED_NEW_POST, PostTypes.RECEIVED_POST], (state, { data }: PostAction) =>
      storePostReactions(state, [data]),
    ),
    [PostTypes.RECEIVED_POSTS]: (state, { data }) => storePostReactions(state, Object.values(data.posts)),
    ...each<Reactions>([PostTypes.POST_DELETED, PostTypes.POST_REMOVED], (state, { data }: PostAction) =>
      omit(state, data.id),
    ),
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  },
);

// --- Link previews ---

type Previews = Dict<OpenGraphRecord>;

function storePostOpenGraph(state: Previews, posts: PostRecord[]): Previews {
  const previews = new MapEdit(state);
  for (const { type, url, data } of posts.flatMap((post) => post.metadata?.embeds ?? [])) {
    if (type === 'opengraph' && url && data && !deepEqual(previews.get(url), data)) previews.set(url, data);
  }
  return previews.result();
}

export const openGraph = keyReducer<Previews>(
  {},
  {
    [PostTypes.RECEIVED_OPEN_GRAPH_METADATA]: (state, { url, data }) => put(state, url, data),
    ...each<Previews>([PostTypes.RECEIVED_NEW_POST, PostTypes.RECEIVED_POST], (state, { data }: PostAction) =>
      storePostOpenGraph(state, [data]),
    ),
    [PostTypes.RECEIVED_POSTS]: (state, { data }) => storePostOpenGraph(state, Object.values(data.posts)),
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  },
);

// --- Texts sent earlier ---

function moveIndex(history: MessagesHistory, type: 'post' | 'comment', position: number): MessagesHistory {
  return { ...history, index: { post: -1, comment: -1, ...history.index, [type]: position } };
}

export const messagesHistory = keyReducer<MessagesHistory>(
  { messages: [], index: {} },
  {
    [PostTypes.ADD_MESSAGE_INTO_HISTORY]: (state, { data }) => {
      const messages = [...state.messages, data].slice(-Posts.MAX_PREV_MSGS);
      return { messages, index: { post: messages.length, comment: messages.length } };
    },
    [PostTypes.RESET_HISTORY_INDEX]: (state, { data }) => moveIndex(state, data, state.messages.length),
    [PostTypes.MOVE_HISTORY_INDEX_BACK]: (state, { data }) => {
      const position = state.index[data] ?? -1;
      return position > 0 ? moveIndex(state, data, position - 1) : state;
    },
    [PostTypes.MOVE_HISTORY_INDEX_FORWARD]: (state, { data }) => {
      const position = state.index[data] ?? -1;
      return position < state.messages.length ? moveIndex(state, data, position + 1) : state;
    },
    [UserTypes.LOGOUT_SUCCESS]: () => ({ messages: [], index: { post: -1, comment: -1 } }),
  },
);

// --- Short links and where they lead ---

export const expandedURLs = keyReducer<Dict<string>>(
  {},
  {
    [GeneralTypes.REDIRECT_LOCATION_SUCCESS]: (state, { data }) => put(state, data.url, data.location),
    [GeneralTypes.REDIRECT_LOCATION_FAILURE]: (state, { data }) => put(state, data.url, data.url),
  },
);
