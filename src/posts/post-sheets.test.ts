import { waitFor } from '@testing-library/react';
import { applyMiddleware, legacy_createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { ChannelTypes } from '@/client/action-types/channels';
import { Client4 } from '@/client/client4';
import { ClientError } from '@/client/rest/client-error';
import { showRetrySheet } from '@/posts/post-sheets';
import { alertErrorWithFallback } from '@/shell/alerts';
import { showModalOverCurrentContext } from '@/shell/navigation/navigation';
import { appReducers, completeState, createReducer, serviceReducers } from '@/store/root-reducer';
import { makeChannel, makePost } from '@/testing/fixtures';

jest.mock('@/shell/navigation/navigation', () => ({ showModalOverCurrentContext: jest.fn() }));
jest.mock('@/shell/alerts', () => ({ alertErrorWithFallback: jest.fn() }));

test('words for a private channel become no bulletin when one is removed while they are sent again', async () => {
  const desk = makeChannel('desk', { type: 'P' });
  const unsent = { channel_id: 'desk', user_id: 'me', pending_post_id: 'me:1', failed: true };
  const post = makePost('me:1', { ...unsent, message: 'For few' });
  const store = legacy_createStore(
    createReducer(serviceReducers, appReducers),
    completeState({
      entities: {
        users: { currentUserId: 'me' },
        channels: { channels: { desk } },
        posts: { posts: { 'me:1': post } },
      },
    }),
    applyMiddleware(thunk),
  );
  jest.spyOn(Client4, 'createPost').mockImplementation(async () => {
    store.dispatch({ type: ChannelTypes.LEAVE_CHANNEL, data: { ...desk, user_id: 'me' } });
    throw new ClientError('http://s', { message: 'No.', status_code: 403, url: 'http://s/api/v4/posts' });
  });

  store.dispatch(showRetrySheet(post));
  const [, sheet] = jest.mocked(showModalOverCurrentContext<'OptionsModal'>).mock.calls[0] ?? [];
  sheet?.items[0]?.action?.();
  await waitFor(() => expect(alertErrorWithFallback).toHaveBeenCalled());
  const { channel, thread } = store.getState().views;
  expect([channel.drafts.desk?.draft, thread.drafts]).toEqual(['For few', {}]);
});
