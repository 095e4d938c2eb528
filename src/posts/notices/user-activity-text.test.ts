import { createIntl } from '@/i18n/IntlProvider';
import { combineUserActivitySystemPost } from '@/posts/notices/user-activity';
import { chooseSentences, makeGetLabels, makeSentence } from '@/posts/notices/user-activity-text';
import { describeChange } from '@/posts/row/system-message';
import { makePost, makeUser } from '@/testing/fixtures';

const intl = createIntl('en');
const reader = { id: 'me', username: 'anna', showJoinLeave: true };
const people = ['ben', 'carl', 'dora'].map((name) => makeUser(`id-${name}`, { username: name }));
const profiles = [makeUser('me', { username: 'anna' }), ...people];

type Event = [type: string, by: string, props?: Record<string, string>];

/** The sentences that the reader sees; of many people only the names and the actor. */
function tell(events: Event[], showJoinLeave = true): string[] {
  const posts = events.map(([type, user_id, props = {}], index) => makePost(`p${index}`, { type, user_id, props }));
  const activity = combineUserActivitySystemPost(posts);
  if (!activity) return [];
  const viewer = { ...reader, showJoinLeave };
  const getLabels = makeGetLabels(activity, profiles, viewer, { you: 'You', someone: 'Someone' });
  return chooseSentences(activity.messageData, viewer).flatMap((entry) => {
    const sentence = makeSentence(entry, getLabels, viewer, 'you');
    if (!sentence) return [];
    const { key, form, labels, actor } = sentence;
    if (form === 'many') return [`${labels.join(', ')} ${key} ${actor}`];
    const [firstUser, secondUser] = labels;
    return [
      intl.formatMessage({ id: `combined_system_message.${key}.${form}` as const }, { firstUser, secondUser, actor }),
    ];
  });
}

test('who came and went is told in the words of the reader', () => {
  const join = (user: string): Event => ['system_join_channel', user];
  const add = (user: string, by: string): Event => ['system_add_to_channel', by, { addedUserId: user }];
  const remove = (user: string, by: string): Event => ['system_remove_from_channel', by, { removedUserId: user }];
  const cases: [Event[], string[]][] = [
    [[join('id-ben')], ['@ben **joined the channel**.']],
    [[join('me')], ['You **joined the channel**.']],
    [[join('id-ben'), join('me')], ['You and @ben **joined the channel**.']],
    [[join('nobody')], ['Someone **joined the channel**.']],
    [[join('id-ben'), join('id-carl'), join('id-dora')], ['@ben, @carl, @dora joined_channel ']],
    [[add('id-ben', 'me'), add('id-ben', 'me')], ['@ben **added to the channel** by you.']],
    [[add('me', 'id-carl')], ['You were **added to the channel** by @carl.']],
    [
      [remove('id-ben', 'id-carl'), join('id-dora'), remove('id-dora', 'me'), remove('id-ben', 'me')],
      ['@dora **joined the channel**.', '@ben and @dora were **removed from the channel**.'],
    ],
  ];
  for (const [events, sentences] of cases) expect(tell(events)).toEqual(sentences);
  expect(tell([join('id-ben'), join('me'), add('id-dora', 'me')], false)).toEqual([
    'You **joined the channel**.',
    '@dora **added to the channel** by you.',
  ]);
});

test('a change of the channel is told only when the post holds what is needed', () => {
  const tellChange = (type: string, props: Record<string, string>) => describeChange(type, props, intl);
  const both = { username: '@hugo', old_header: 'a', new_header: 'b' };
  expect(tellChange('system_header_change', both)).toBe('@hugo updated the channel header from: a to: b');
  expect(tellChange('system_purpose_change', { username: 'hugo', old_purpose: 'a' })).toBe(
    '@hugo removed the channel purpose (was: a)',
  );
  expect(tellChange('system_channel_deleted', { username: 'hugo' })).toBe('@hugo archived the channel');
  expect(tellChange('system_displayname_change', { username: 'hugo', new_displayname: 'b' })).toBeNull();
  expect(tellChange('system_header_change', { new_header: 'b' })).toBeNull();
  expect(tellChange('', both)).toBeNull();
});
