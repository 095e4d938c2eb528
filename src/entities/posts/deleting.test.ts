import { applyMiddleware, legacy_createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { Client4 } from '@/client/client4';
import type { PostRecord } from '@/client/records';
import { ClientError } from '@/client/rest/client-error';
import type { AppStore } from '@/common/store-holder';
import { deletePost, removePost } from '@/entities/posts/deleting';
import { EMPTY_POST } from '@/entities/posts/received';
import { appReducers, completeState, createReducer, serviceReducers } from '@/store/root-reducer';

const post = (id: string, create_at: number, fields: Partial<PostRecord> = {}): PostRecord => ({
  ...EMPTY_POST,
  id,
  channel_id: 'chat',
  create_at,
  update_at: create_at,
  ...fields,
});
const root = post('root', 20, { reply_count: 2, file_ids: ['f1'], has_reactions: true });
const list = [post('new', 50), post('r2', 40, { root_id: 'root' }), post('r1', 30, { root_id: 'root' }), root];
const posts = Object.fromEntries([...list, post('old', 10)].map((one) => [one.id, one]));
const reactions = { root: { 'ben-smile': { user_id: 'ben', post_id: 'root', emoji_name: 'smile', create_at: 1 } } };
const files = { files: { f1: JSON.parse('{"id":"f1"}') }, fileIdsByPostId: { root: ['f1'] } };
const postsInChannel = { chat: [{ order: ['new', 'r2', 'r1', 'root', 'old'], recent: true, oldest: true }] };

const openStore = (): AppStore =>
  legacy_createStore(
    createReducer(serviceReducers, appReducers),
    completeState({
      entities: { posts: { posts, postsInChannel, reactions, postsInThread: { root: ['r1', 'r2'] } }, files },
    }),
    applyMiddleware(thunk),
  );
const error = (status_code?: number) => new ClientError('http://s', { message: 'No.', status_code, url: 'http://s/x' });

afterEach(() => jest.restoreAllMocks());

test.each([
  ['refuses', 403, undefined, true, false],
  ['refuses, and the post had left the list already,', 403, undefined, true, true],
  ['has no such post', 404, undefined, false, false],
  ['does not answer and still has the post', undefined, undefined, true, false],
  ['does not answer but has deleted the post', undefined, 404, false, false],
])('when the server %s, the post is where it belongs', async (_name, status, statusOfPost, isBack, isRemoved) => {
  jest.spyOn(Client4, 'deletePost').mockRejectedValue(error(status));
  const look = jest.spyOn(Client4, 'getPost').mockResolvedValue(root);
  if (statusOfPost) look.mockRejectedValue(error(statusOfPost));
  const store = openStore();
  const before = store.getState().entities;
  const deletion = store.dispatch(deletePost(root));
  expect(store.getState().entities.posts.posts).toMatchObject({ root: { state: 'DELETED' } });
  expect(store.getState().entities.posts.postsInChannel.chat?.[0]?.order).toEqual(['new', 'root', 'old']);
  if (isRemoved) store.dispatch(removePost(root));
  const deleted = store.getState().entities;
  expect(await deletion).toEqual(isBack ? { error: expect.anything() } : { data: true });

  const after = store.getState().entities;
  if (!isBack) {
    expect(after).toBe(deleted);
    return;
  }
  expect(after.posts).toEqual({ ...before.posts, posts: { ...posts, root: { ...root, update_at: 21 } } });
  expect(after.files).toEqual(before.files);
});

test('a group of notices is deleted post by post, as far as it is loaded', async () => {
  const request = jest.spyOn(Client4, 'deletePost').mockResolvedValue({ status: 'OK' });
  const group = (...ids: string[]) => ({
    ...post('group', 60, { type: 'system_combined_user_activity' }),
    system_post_ids: ids,
  });
  const store = openStore();
  await store.dispatch(deletePost(group('new', 'unknown')));
  expect(request.mock.calls).toEqual([['new']]);
  store.dispatch(removePost(group('old', 'unknown')));
  expect(Object.keys(store.getState().entities.posts.posts)).not.toContain('old');
});
