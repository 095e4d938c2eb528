import { applyMiddleware, legacy_createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { Client4 } from '@/client/client4';
import type { OrderedPosts } from '@/client/records';
import type { AppStore } from '@/common/store-holder';
import { keepFailed } from '@/shell/chat/drafts';
import { loadUnreadChannelPosts, selectAttachmentMenuAction } from '@/shell/chat/post';
import { appReducers, completeState, createReducer, serviceReducers } from '@/store/root-reducer';
import { makeChannel, makeMember, makePost } from '@/testing/fixtures';

const makeStore = (): AppStore =>
  legacy_createStore(
    createReducer(serviceReducers, appReducers),
    completeState({ entities: { users: { currentUserId: 'me' } } }),
    applyMiddleware(thunk),
  );

test('a choice in a menu goes back to the earlier one when it was not sent', async () => {
  const store = makeStore();
  const choose = (value: string) => store.dispatch(selectAttachmentMenuAction('post', 'size', value, value));
  const getChosen = () => store.getState().views.post.submittedMenuActions.post?.size?.value;
  const send = jest.spyOn(Client4, 'doPostActionWithCookie');
  const refusal = new Error('No connection');
  for (const [value, answer, shown] of [
    ['small', refusal, undefined],
    ['large', {}, 'large'],
    ['small', refusal, 'large'],
  ] as const) {
    if (answer === refusal) send.mockRejectedValueOnce(refusal);
    else send.mockResolvedValueOnce({ status: 'OK', trigger_id: '' });
    const chosen = choose(value);
    expect(getChosen()).toBe(value);
    await chosen;
    expect(getChosen()).toBe(shown);
  }
});

test('unread channels load two at a time, the liveliest first, but for the one that was opened', async () => {
  const store = makeStore();
  const asked: string[] = [];
  const answers: (() => void)[] = [];
  jest.spyOn(Client4, 'getPosts').mockImplementation((id) => {
    asked.push(id);
    const page: OrderedPosts = { order: [], posts: {}, next_post_id: '', prev_post_id: '' };
    return new Promise((resolve) => answers.push(() => resolve(page)));
  });
  const channels = [20, 50, 10, 40, 30].map((time) =>
    makeChannel(`at ${time}`, { last_post_at: time, total_msg_count: time === 40 ? 0 : 5 }),
  );
  const members = channels.map(({ id }) => makeMember(id, { msg_count: 0 }));
  const loading = store.dispatch(loadUnreadChannelPosts(channels, members));
  expect(asked).toEqual(['at 50', 'at 30']);

  store.dispatch({ type: 'SELECT_CHANNEL', data: 'at 20' });
  for (let answer = answers.shift(); answer; answer = answers.shift()) {
    answer();
    await new Promise((resolve) => setTimeout(resolve));
  }
  await loading;
  expect(asked).toEqual(['at 50', 'at 30', 'at 10']);
});

test('what could not be sent is kept in the order in which it was written, also after a start', () => {
  const failed = ['third', 'second', 'first'].map((id, index) => makePost(id, { failed: true, create_at: 9 - index }));
  const posts = Object.fromEntries([...failed, makePost('sent')].map((post) => [post.id, post]));
  const state = completeState({
    entities: { posts: { posts } },
    views: { channel: { drafts: { town: { draft: 'last', cursorPosition: 0, files: [] } } } },
  });
  expect(keepFailed(state, 'town')).toMatchObject([{ channelId: 'town', draft: 'first\nsecond\nthird\nlast' }]);
});
