/*
 * Writes posts and reactions of a chosen age into a world. A thread has to be written from its
 * root down, because `put` counts a reply only on a root that is already stored.
 */
import { sid } from '../ids';
import { makePost } from '../posts/create';
import type { StoredPost, World } from '../world';

export const MINUTE = 60 * 1000;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

/** Writes a post into the past. `name` gives it its id, `channel` is the name that its channel has in the seed. */
export function put(
  world: World,
  name: string,
  channel: string,
  author: string,
  age: number,
  fields: Partial<StoredPost> = {},
): StoredPost {
  const message = (fields.message ?? '')
    .replaceAll('{s}', world.address)
    .replaceAll('{join-me}', sid('post', 'join-me'));
  // `fields` may override the defaults above it, even the id or the time, but the message comes
  // last so that the replaced placeholders survive.
  const post = makePost(world, {
    id: sid('post', name),
    channel_id: sid('chan', channel),
    user_id: sid('user', author),
    create_at: Math.round(world.now() - age),
    ...fields,
    message,
  });
  world.storePost(post);
  const root = world.posts.get(post.root_id);
  if (root) {
    root.reply_count += 1;
    // Replies may be written in any order of age; an older one does not turn the time back.
    root.update_at = Math.max(root.update_at, post.create_at);
  }
  return post;
}

export function react(world: World, post: StoredPost, usernames: string[], emoji_name: string): void {
  const reactions = world.reactions.get(post.id) ?? [];
  const times = { post_id: post.id, emoji_name, create_at: post.create_at };
  world.reactions.set(post.id, [...reactions, ...usernames.map((name) => ({ user_id: sid('user', name), ...times }))]);
  post.has_reactions = true;
}
