import type { Dict } from '@/client/records';
import { canReact, getShownOptions, type PostOptionsInputs, THREAD } from '@/posts/options/shown-options';
import { completeState } from '@/store/root-reducer';
import { makeChannel, makeMember, makePost, makePreferences, makeUser } from '@/testing/fixtures';

const now = 1_000_000;
beforeEach(() => jest.spyOn(Date, 'now').mockReturnValue(now));
afterEach(() => jest.restoreAllMocks());

/** A server with permissions by role; "me" may edit and react in the channel "town", and in no other. */
const stateWith = (config: Dict<string> = {}, blocked = false, archived = false) =>
  completeState({
    entities: {
      general: { serverVersion: '5.20.0', config },
      users: { currentUserId: 'me' },
      roles: { roles: { writer: { id: 'writer', name: 'writer', permissions: ['edit_post', 'add_reaction'] } } },
      channels: {
        currentChannelId: 'other',
        channels: { town: makeChannel('town', { delete_at: archived ? 1 : 0 }), other: makeChannel('other') },
        myMembers: { town: makeMember('town', { roles: 'writer' }), other: makeMember('other', { roles: '' }) },
      },
      preferences: { myPreferences: blocked ? makePreferences(['block', 'ben', 'true']) : {} },
    },
  });

const others = makePost('post', { create_at: now - 301_000 });
const own = { ...others, user_id: 'me' };
const reply = { canDelete: true, handleReplyPost: () => {} };

const cases: [string, PostOptionsInputs, string, Parameters<typeof stateWith>?][] = [
  ["somebody else's", { post: others, ...reply }, 'reply directMessage copy copyLink delete block markUnread report'],
  ['their own', { post: own, ...reply }, 'reply copy copyLink edit delete markUnread'],
  ['their own after the time for editing', { post: own }, 'copy copyLink markUnread', [{ PostEditTimeLimit: '300' }]],
  ['their own without such a time', { post: own }, 'copy copyLink edit markUnread', [{ PostEditTimeLimit: '-1' }]],
  ['their own without words', { post: { ...own, message: '' } }, 'copyLink edit markUnread'],
  [
    'their own where nothing may be copied',
    { post: own, managedConfig: { copyAndPasteProtection: 'true' } },
    'copyLink edit markUnread',
  ],
  ['their own in a thread', { post: own, ...reply, location: THREAD }, 'copy copyLink edit delete markUnread'],
  [
    'their own in a channel that is only read',
    { post: own, ...reply, channelIsReadOnly: true },
    'copy copyLink markUnread',
  ],
  ['their own in an archived channel', { post: own, ...reply }, 'copy copyLink markUnread', [{}, false, true]],
  ['a notice', { post: { ...own, type: 'system_join_channel' }, ...reply, isSystemMessage: true }, 'delete'],
  ["a blocked person's", { post: others }, 'directMessage copy copyLink unblock markUnread report', [{}, true]],
  ["somebody else's bulletin", { post: others, ...reply, isBulletin: true }, 'delete block report'],
  ['their own bulletin that stays', { post: own, isBulletin: true }, ''],
];

test.each(cases)('a person can do with %s just what is allowed', (_name, inputs, expected, state = []) => {
  expect(getShownOptions(stateWith(...state), inputs).join(' ')).toBe(expected);
});

test('guests answer nothing, and can still take back what they wrote as members', () => {
  const state = stateWith();
  state.entities.users.profiles.me = makeUser('me', { roles: 'system_guest' });
  expect(getShownOptions(state, { post: own, ...reply }).join(' ')).toBe('copy copyLink edit delete markUnread');
});

test('emoji are offered only where the channel takes them', () => {
  const may = (inputs: PostOptionsInputs, archived = false) => canReact(stateWith({}, false, archived), inputs);
  expect([
    may({ post: others }),
    may({ post: others }, true),
    may({ post: others, isBulletin: true }),
    may({ post: { ...others, channel_id: 'other' } }),
  ]).toEqual([true, false, false, false]);
});
