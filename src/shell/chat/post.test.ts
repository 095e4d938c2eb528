import { applyMiddleware, legacy_createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { Client4 } from '@/client/client4';
import type { OrderedPosts } from '@/client/records';
import type { AppStore } from '@/common/store-holder';
import { makeChannel, makeMember } from '@/entities/fixtures';
import { loadUnreadChannelPosts } from '@/shell/chat/post';
import { appReducers, completeState, createReducer, serviceReducers } from '@/store/root-reducer';

test('unread channels load two at a time, the liveliest first, but for the one that was opened', async () => {
  const state = completeState({ entities: { users: { currentUserId: 'me' } } });
  const store: AppStore = legacy_createStore(
    createReducer(serviceReducers, appReducers),
    state,
    applyMiddleware(thunk),
  );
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
