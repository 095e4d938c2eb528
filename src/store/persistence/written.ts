import { PostTypes } from '@/client/action-types/posts';
import type { StoreAction } from '@/client/actions/types';
import type { Dict, PostRecord } from '@/client/records';
import { deepEqual } from '@/common/objects';
import { getUnsent, keepUnsent } from '@/store/persistence/clean-up';
import type { With } from '@/store/reducers/create';
import { isPostPendingOrFailed } from '@/store/reducers/entities/posts/compare';
import type { DraftEntry, PartialState } from '@/store/state';

// Several pages can show the app, and one of them writes the store. Nearly all that is in it comes from the server, so
// each page has it anyway; what the person has written is only where they wrote it.

export type Written = {
  userId: string;
  drafts: Dict<DraftEntry>;
  replies: Dict<DraftEntry>;
  unsent: Dict<PostRecord>;
};

/** Carries the drafts as they are once another page's have been taken over. */
export const DRAFTS_TAKEN_OVER = 'persist/DRAFTS_TAKEN_OVER';
export type DraftsAction = With<Pick<Written, 'drafts' | 'replies'>>;

/** What a stored state has of it, in the form that comes back from the disk. */
export function getWritten(stored: object | null): Written {
  const { entities, views }: PartialState = stored ?? {};
  const posts = Object.entries(entities?.posts?.posts ?? {});
  const written: Written = {
    userId: entities?.users?.currentUserId ?? '',
    drafts: views?.channel?.drafts ?? {},
    replies: views?.thread?.drafts ?? {},
    unsent: Object.fromEntries(posts.filter(([, post]) => isPostPendingOrFailed(post))),
  };
  return JSON.parse(JSON.stringify(written));
}

/**
 * Without the posts that the server has sent here already: the page that wrote them was closed before it heard so, and
 * would leave them behind as failed.
 */
export function withoutSent(written: Written, posts: Dict<PostRecord>): Written {
  const received = Object.values(posts).filter((post) => post && !isPostPendingOrFailed(post));
  const sent = new Set(received.map((post) => post.pending_post_id));
  return { ...written, unsent: Object.fromEntries(Object.entries(written.unsent).filter(([id]) => !sent.has(id))) };
}

const userOf = (state: PartialState | null) => state?.entities?.users?.currentUserId;

/** Whether posts can be added to what is stored: not before the person's own state is there. */
export const isOfSameUser = (stored: PartialState | null, next: PartialState): stored is PartialState =>
  stored !== null && userOf(stored) === userOf(next);

/**
 * What was stored with the posts that have been written since, or null when there are none. This is a small step, which
 * need not wait for all that a start or a reconnect has loaded.
 */
export function addUnsent(stored: PartialState, next: PartialState): PartialState | null {
  const { posts = {}, files = {} } = stored.entities ?? {};
  const unsent = getUnsent(next.entities ?? {});
  const ids = Object.keys(unsent.posts.posts ?? {});
  if (ids.every((id) => posts.posts?.[id])) return null;

  const postsInThread = { ...posts.postsInThread };
  for (const [rootId, replyIds] of Object.entries(unsent.posts.postsInThread ?? {})) {
    postsInThread[rootId] = [...new Set([...(postsInThread[rootId] ?? []), ...replyIds])];
  }
  return {
    ...stored,
    entities: {
      ...stored.entities,
      posts: {
        ...posts,
        posts: { ...posts.posts, ...unsent.posts.posts },
        postsInChannel: keepUnsent(unsent.posts.postsInChannel ?? {}, posts.postsInChannel ?? {}, new Set(ids)),
        postsInThread,
      },
      files: {
        ...files,
        files: { ...files.files, ...unsent.files.files },
        fileIdsByPostId: { ...files.fileIdsByPostId, ...unsent.files.fileIdsByPostId },
      },
    },
    // The text has left the draft.
    views: {
      ...stored.views,
      channel: { ...stored.views?.channel, drafts: next.views?.channel?.drafts ?? {} },
      thread: { ...stored.views?.thread, drafts: next.views?.thread?.drafts ?? {} },
    },
  };
}

/** The entries with what another page has changed since both had the same. Where this page changed one too, it stays. */
function merge<T>(common: Dict<T>, mine: Dict<T>, theirs: Dict<T>): Dict<T> {
  const merged = { ...mine };
  for (const key of new Set([...Object.keys(common), ...Object.keys(theirs)])) {
    const theirEntry = theirs[key];
    if (deepEqual(theirEntry, common[key]) || !deepEqual(mine[key], common[key])) continue;
    if (theirEntry === undefined) delete merged[key];
    else merged[key] = theirEntry;
  }
  return merged;
}

/** What brings the store up to date with what another page has written since both had the same. */
export function takeOver(common: Written, mine: Written, theirs: Written): StoreAction[] {
  const drafts = merge(common.drafts, mine.drafts, theirs.drafts);
  const replies = merge(common.replies, mine.replies, theirs.replies);
  const unsent = merge(common.unsent, mine.unsent, theirs.unsent);
  return [
    { type: DRAFTS_TAKEN_OVER, drafts, replies },
    ...Object.values(unsent).flatMap((data) =>
      deepEqual(data, mine.unsent[data.id]) ? [] : [{ type: PostTypes.RECEIVED_NEW_POST, data }],
    ),
    ...Object.values(mine.unsent).flatMap((data) => (unsent[data.id] ? [] : [{ type: PostTypes.POST_REMOVED, data }])),
  ];
}
