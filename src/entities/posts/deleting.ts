import { FileTypes, PostTypes } from '@/client/action-types/posts';
import { batchActions } from '@/client/actions/batch';
import type { PlainThunk, StoreAction, Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { HOME_FEEDS } from '@/client/constants/general';
import { POST_TYPES, Posts } from '@/client/constants/posts';
import type { PostRecord } from '@/client/records';
import { toError } from '@/common/errors';
import { listToMap } from '@/common/list-maps';
import { getMyChannelMemberships } from '@/entities/base';
import {
  postDeleted,
  postRemoved,
  receivedPost,
  receivedPosts,
  receivedPostsInChannel,
  receivedPostsInThread,
} from '@/entities/posts/received';
import type { PostBlock, StoreState } from '@/store/state';

/** A post, or the one that the post list makes of several messages about who came and went. */
export type PostOrGroup = PostRecord & { system_post_ids?: string[] };

/** The loaded posts of a group; nothing for a post of its own. */
function loadedMembers(state: StoreState, post: PostOrGroup): PostRecord[] | undefined {
  if (post.type !== POST_TYPES.COMBINED_USER_ACTIVITY) return undefined;
  return post.system_post_ids?.flatMap((id) => state.entities.posts.posts[id] ?? []);
}

/** Takes a post out of the store only. */
export const removePost =
  (post: PostOrGroup): PlainThunk =>
  (dispatch, getState) => {
    const members = loadedMembers(getState(), post);
    if (!members) {
      dispatch(postRemoved(post));
      return;
    }
    for (const member of members) dispatch(removePost(member));
  };

/**
 * Deletes a post here at once and then on the server. If the server refuses, all that went with it comes back, also when
 * the post has been removed meanwhile, and the error is answered.
 */
export const deletePost =
  (post: PostOrGroup): Thunk<true> =>
  async (dispatch, getState) => {
    const before = getState();
    const members = loadedMembers(before, post);
    if (members) {
      const results = await Promise.all(members.map((member) => dispatch(deletePost(member))));
      return results.find(({ error }) => error) ?? { data: true };
    }

    dispatch(postDeleted(post));
    try {
      await Client4.deletePost(post.id);
    } catch (thrown) {
      if (!(await isGone(post.id, thrown))) {
        const undo = undoDeletion(before, getState(), post.id);
        if (undo.length) dispatch(batchActions(undo));
        return { error: toError(thrown) };
      }
    }
    return { data: true };
  };

/** Whether the server has no such post any more. An answer that was lost on its way says nothing about that. */
async function isGone(postId: string, thrown: unknown): Promise<boolean> {
  const { status_code } = toError(thrown);
  if (status_code) return status_code === 404;
  try {
    await Client4.getPost(postId);
    return false;
  } catch (second) {
    return toError(second).status_code === 404;
  }
}

function undoDeletion(before: StoreState, now: StoreState, postId: string): StoreAction[] {
  const { posts, postsInChannel, reactions } = before.entities.posts;
  const post = posts[postId];
  const left = now.entities.posts.posts[postId];
  const stub = left ?? (post && { ...post, state: Posts.POST_DELETED });
  if (!post || stub?.state !== Posts.POST_DELETED || post.state === Posts.POST_DELETED) return [];
  // Who has left the channel meanwhile has none of its posts any more.
  if (getMyChannelMemberships(before)[post.channel_id] && !getMyChannelMemberships(now)[post.channel_id]) return [];

  const replies = Object.values(posts).filter((other) => other.root_id === postId);
  replies.sort((a, b) => a.create_at - b.create_at);
  const undo: StoreAction[] = left ? [] : [receivedPost(stub)];
  undo.push(receivedPost({ ...post, update_at: stub.update_at + 1 }));
  if (replies.length) {
    const thread = { posts: listToMap(replies) };
    undo.push(receivedPosts(thread), receivedPostsInThread(thread, postId));
  }
  const lost = new Set(replies.map(({ id }) => id));
  if (!left) lost.add(postId);
  const isKnown = (id: string) => lost.has(id) || id in now.entities.posts.posts;
  for (const listId of [post.channel_id, ...HOME_FEEDS]) {
    for (const block of postsInChannel[listId] ?? []) {
      if (block.order.some((id) => lost.has(id))) undo.push(placeAgain(listId, block, isKnown));
    }
  }

  const files = before.entities.files;
  for (const { id } of [post, ...replies]) {
    const own = files.fileIdsByPostId[id]?.flatMap((fileId) => files.files[fileId] ?? []);
    if (own?.length) undo.push({ type: FileTypes.RECEIVED_FILES_FOR_POST, postId: id, data: own });
  }
  const given = Object.values(reactions[postId] ?? {});
  if (given.length) undo.push({ type: PostTypes.RECEIVED_REACTIONS, postId, data: given });
  return undo;
}

function placeAgain(channelId: string, block: PostBlock, isKnown: (id: string) => boolean): StoreAction {
  const page = { order: block.order.filter(isKnown), posts: {}, next_post_id: '', prev_post_id: '' };
  return receivedPostsInChannel(page, channelId, block.recent, block.oldest);
}
