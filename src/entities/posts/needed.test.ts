import type { PostRecord } from '@/client/records';
import { getNeededAtMentionedUsernames, getNeededCustomEmojis } from '@/entities/posts/needed';
import { EMPTY_POST } from '@/entities/posts/received';
import { completeState } from '@/store/root-reducer';

const post = (message: string, fields: Partial<PostRecord> = {}): PostRecord => ({
  ...EMPTY_POST,
  channel_id: 'chat',
  message,
  ...fields,
});

test.each<[string, string[]]>([
  ['@all @channel @here', []],
  ['Ask @sue. Or @ben, or @ben.', ['sue.', 'sue']],
  ['@a.b-c_1 (@Kim) mail@home.example @ @..', ['a.b-c_1', 'Kim']],
  ['@constructor', ['constructor']],
])('%s names the users %j', (message, expected) => {
  const ben = JSON.parse('{"id":"b","username":"ben"}');
  const state = completeState({ entities: { users: { profiles: { b: ben } } } });
  expect([...getNeededAtMentionedUsernames(state, [post(message)])]).toEqual(expected);
});

test('custom emoji are looked for in messages and cards, unless the server sends them along', () => {
  const attachments = [{ fields: [{ value: null }, { value: ':one:' }], pretext: ':two:', text: ':three:' }, null];
  const posts = [post(':four: :wave:'), post('', { props: { attachments } }), post('', { props: { attachments: 5 } })];
  const emojis = { customEmoji: { w: { id: 'w', name: 'wave' } }, nonExistentEmoji: new Set(['three']) };
  const stateWith = (EnableCustomEmoji: string) =>
    completeState({ entities: { general: { config: { EnableCustomEmoji } }, emojis } });
  expect([...getNeededCustomEmojis(stateWith('true'), posts)]).toEqual(['four', 'one', 'two']);
  expect(getNeededCustomEmojis(stateWith('false'), posts).size).toBe(0);
  expect(getNeededCustomEmojis(stateWith('true'), [post('', { metadata: {} }), ...posts]).size).toBe(0);
});
