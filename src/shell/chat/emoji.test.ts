import type { Dispatch, GetState } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { ClientError } from '@/client/rest/client-error';
import { makePost } from '@/entities/fixtures';
import { getEmojisInPosts } from '@/entities/posts/loading';
import { addReactionToLatestPost } from '@/shell/chat/emoji';
import { completeState } from '@/store/root-reducer';

const state = completeState({ entities: { general: { config: { EnableCustomEmoji: 'true' } } } });
const getState: GetState = () => state;

function collect() {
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
  const { actions, dispatch } = collect();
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

test('without a post there is nothing to react to', async () => {
  const { actions, dispatch } = collect();
  await dispatch(addReactionToLatestPost('smile'));
  expect(actions).toEqual([]);
});
