import { PostTypes } from '@/client/action-types/posts';
import type { AnyAction } from '@/client/actions/types';
import type { OrderedPosts, PostRecord } from '@/client/records';
import { isRecord } from '@/platform/common';
import type { With } from '@/store/reducers/create';

// Whoever reads a post may rely on its members, whatever the server or one of its plug-ins has left out.

/** What every post has. */
export const EMPTY_POST: Omit<PostRecord, 'channel_id'> = {
  id: '',
  pending_post_id: '',
  user_id: '',
  root_id: '',
  parent_id: '',
  type: '',
  title: '',
  message: '',
  props: {},
  create_at: 0,
  update_at: 0,
  edit_at: 0,
  delete_at: 0,
  is_pinned: false,
  reply_count: 0,
  has_reactions: false,
};

const members = Object.entries({ ...EMPTY_POST, channel_id: '' });
/** What is looked up by such an id would be a member of every record. */
const builtIn = new Set<unknown>(Object.getOwnPropertyNames(Object.prototype));
const metadataLists = ['embeds', 'files', 'reactions', 'emojis', 'stickers'];

const read = (record: object, name: string): unknown => Reflect.get(record, name);

function completeMetadata(metadata: unknown): object | undefined {
  if (!isRecord(metadata)) return undefined;
  let complete = metadata;
  for (const name of metadataLists) {
    const list = read(metadata, name);
    if (list === undefined || (Array.isArray(list) && list.every(isRecord))) continue;
    complete = { ...complete, [name]: Array.isArray(list) ? list.filter(isRecord) : undefined };
  }
  return complete;
}

/** The post with all that posts have; the same one when nothing is missing. Files and metadata may be absent. */
export function completePost(post: PostRecord): PostRecord {
  let complete = post;
  const set = (name: string, value: unknown) => {
    if (read(post, name) !== value) complete = { ...complete, [name]: value };
  };
  for (const [name, initial] of members) {
    const value = read(post, name);
    const isUsable = typeof value === typeof initial && value !== null;
    if (isUsable && !(builtIn.has(value) && name.endsWith('id'))) continue;
    set(name, typeof initial === 'string' && typeof value === 'number' ? String(value) : initial);
  }
  set('metadata', completeMetadata(post.metadata));
  if (!Array.isArray(post.file_ids)) set('file_ids', undefined);
  return complete;
}

/** The same for all posts of a page. What is no post is left out. */
export function completePage<Page extends Pick<OrderedPosts, 'posts'>>(page: Page): Page {
  const given = Object.entries(page.posts ?? {});
  const posts = given.flatMap(([id, post]): [string, PostRecord][] =>
    isRecord(post) && post.id ? [[id, completePost(post)]] : [],
  );
  const isWhole = posts.length === given.length && posts.every(([id, post]) => page.posts[id] === post);
  return isWhole ? page : { ...page, posts: Object.fromEntries(posts) };
}

const single = new Set<string>([PostTypes.RECEIVED_POST, PostTypes.RECEIVED_NEW_POST]);
const hasPost = (action: AnyAction): action is With<{ data: PostRecord }> => single.has(action.type);
const hasPage = (action: AnyAction): action is With<{ data: OrderedPosts }> => action.type === PostTypes.RECEIVED_POSTS;

/** The action with complete posts, for everything that is kept of them. */
export function completePosts(action: AnyAction): AnyAction {
  if (!hasPost(action) && !hasPage(action)) return action;
  const data = hasPost(action) ? completePost(action.data) : completePage(action.data);
  return data === action.data ? action : { ...action, data };
}
