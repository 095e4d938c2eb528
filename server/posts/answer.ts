import type { Dict, OrderedPosts, PostMetadata, PostRecord } from '@/client/records';
import type { StoredPost, World } from '../world';

/** The post as callers get it, with the metadata of this moment. */
export function sendablePost(world: World, stored: StoredPost): PostRecord {
  const { reports: _reports, embeds: _embeds, images: _images, withholds, file_ids, ...post } = stored;
  // An empty list of files would change how the app draws the card.
  const files = file_ids?.length ? { file_ids } : {};
  const metadata = withholds === 'metadata' ? {} : { metadata: metadataOf(world, stored) };
  return { ...post, ...files, ...metadata };
}

function metadataOf(world: World, post: StoredPost): PostMetadata {
  const metadata: PostMetadata = {};
  if (post.embeds.length > 0) metadata.embeds = post.embeds;
  if (Object.keys(post.images).length > 0) metadata.images = post.images;
  if (post.file_ids?.length || post.edit_at > 0) metadata.files = fileInfos(world, post.file_ids ?? []);
  const reactions = world.reactions.get(post.id);
  // The list also goes out when the last reaction is gone, or the app would keep the old ones.
  if (reactions && post.withholds !== 'reactions') metadata.reactions = reactions;
  const names = new Set([...(reactions ?? []).map((reaction) => reaction.emoji_name), ...emojiNames(post.message)]);
  const emojis = world.emojis.filter((emoji) => names.has(emoji.name));
  if (emojis.length > 0) metadata.emojis = emojis;
  const stickers = world.stickers.filter((sticker) => sticker.id === post.props.stickerId);
  if (stickers.length > 0) metadata.stickers = stickers;
  return metadata;
}

const emojiNames = (message: string) => [...message.matchAll(/:([a-z0-9_+-]+):/g)].map((match) => match[1] ?? '');

export function fileInfos(world: World, ids: string[]) {
  return ids.flatMap((id) => {
    const file = world.files.get(id);
    if (!file) return [];
    const { data: _data, channel_id: _channel, ...info } = file;
    return [info];
  });
}

/** A page of posts. `order` holds the given ones, `posts` also the whole thread of each. */
export function orderedPosts(world: World, ordered: StoredPost[], next = '', prev = ''): OrderedPosts {
  const posts: Dict<PostRecord> = {};
  const add = (post: StoredPost | undefined) => {
    if (post && post.delete_at === 0 && !posts[post.id]) posts[post.id] = sendablePost(world, post);
  };
  for (const post of ordered) {
    add(post);
    add(world.posts.get(post.root_id));
    for (const reply of world.repliesTo(post.root_id || post.id)) add(reply);
  }
  return { order: ordered.map((post) => post.id), posts, next_post_id: next, prev_post_id: prev };
}
