import type { Dispatch, GetState } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import type { Dict, PostRecord } from '@/client/records';
import { ClientError } from '@/client/rest/client-error';
import { renewSession } from '@/common/per-session';
import { getEmojisInPosts } from '@/entities/posts/loading';
import { addReaction, addReactionToLatestPost } from '@/shell/chat/emoji';
import { completeState } from '@/store/root-reducer';
import type { PartialState } from '@/store/state';
import { makePost } from '@/testing/fixtures';

const members: Dict<Partial<PostRecord>> = { failed: { failed: true }, deleted: { state: 'DELETED' } };

function collect(entities: PartialState['entities']) {
  const state = completeState({ entities });
  const getState: GetState = () => state;
  const actions: unknown[] = [];
  const dispatch: Dispatch = <T>(given: T | ((dispatch: Dispatch, getState: GetState) => T)) => {
    if (given instanceof Function) return given(dispatch, getState);
    actions.push(given);
    return given;
  };
  return { actions, dispatch };
}

test('emoji that posts name are loaded together, and unknown ones are remembered', async () => {
  const found = { id: 'e1', name: 'ship_it' };
  jest.spyOn(Client4, 'getCustomEmojiByName').mockImplementation(async (name) => {
    if (name === 'ship_it') return JSON.parse(JSON.stringify(found));
    throw new ClientError('', { message: 'No.', status_code: name === 'gone' ? 404 : 500, url: '' });
  });
  const { actions, dispatch } = collect({ general: { config: { EnableCustomEmoji: 'true' } } });
  await dispatch(getEmojisInPosts([makePost('p1', { message: ':gone: :broken: :ship_it:' })]));
  expect(actions).toEqual([
    {
      type: 'BATCH_GET_EMOJIS_FOR_POSTS',
      meta: { batch: true },
      payload: [
        { type: 'CUSTOM_EMOJI_DOES_NOT_EXIST', data: 'gone' },
        { type: 'RECEIVED_CUSTOM_EMOJIS', data: [found] },
      ],
    },
  ]);
});

test.each([
  ['', undefined],
  ['failed deleted known older', 'known'],
])('of the posts "%s" a typed reaction is for the newest that the server has', async (ids, expected) => {
  const reaction = { user_id: 'me', post_id: 'known', emoji_name: 'smile', create_at: 1 };
  const react = jest.spyOn(Client4, 'addReaction').mockResolvedValue(reaction);
  const order = ids.split(' ').filter(Boolean);
  const posts = Object.fromEntries(order.map((id) => [id, makePost(id, members[id])]));
  const { dispatch } = collect({
    users: { currentUserId: 'me' },
    channels: { currentChannelId: 'town' },
    posts: { posts, postsInChannel: { town: [{ order, recent: true }] } },
  });
  await dispatch(addReactionToLatestPost('smile'));
  expect(react.mock.calls[0]?.[1]).toBe(expected);
});

test('a reaction that the last session was still sending does not hold back the same one in the next', () => {
  const react = jest
    .spyOn(Client4, 'addReaction')
    .mockReset()
    .mockReturnValue(new Promise(() => {}));
  const { dispatch } = collect({ users: { currentUserId: 'me' } });
  void dispatch(addReaction('post', 'smile'));
  renewSession();
  void dispatch(addReaction('post', 'smile'));
  expect(react).toHaveBeenCalledTimes(2);
});
