import type { AnyAction } from '@/client/actions/types';
import { users } from '@/store/reducers/entities/users';
import type { UsersState } from '@/store/state';
import { replay } from '@/testing/replay';

const user = (id: string, members = {}) => ({ id, username: id, ...members });

const loaded = replay(users, [
  { type: 'RECEIVED_PROFILES_LIST', data: [user('ann', { terms_of_service_id: 'old' }), user('ben')] },
  { type: 'RECEIVED_PROFILES_LIST_IN_CHANNEL', id: 'town', data: [user('ann'), user('ben')] },
  { type: 'RECEIVED_PROFILES_LIST_IN_CHANNEL', id: 'lab', data: [user('ben')] },
  { type: 'RECEIVED_PROFILES_LIST_NOT_IN_TEAM', id: 'team', data: [user('ben')] },
  { type: 'RECEIVED_PROFILES_LIST_WITHOUT_TEAM', data: [user('ben')] },
  { type: 'RECEIVED_STATUSES', data: [{ user_id: 'ben', status: 'away', manual: true }] },
]);

test.each<[string, AnyAction[], (state: UsersState) => unknown, unknown]>([
  [
    'who joins a team is no longer outside of it, nor without a team',
    [{ type: 'RECEIVED_PROFILE_IN_TEAM', data: { id: 'team', user_id: 'ben' } }],
    (state) => [state.profilesInTeam, state.profilesNotInTeam, state.profilesWithoutTeam],
    [{ team: new Set(['ben']) }, { team: new Set() }, new Set()],
  ],
  [
    'who is no longer visible disappears everywhere',
    [{ type: 'PROFILE_NO_LONGER_VISIBLE', data: { user_id: 'ben' } }],
    (state) => ({ ...state, profiles: Object.keys(state.profiles) }),
    {
      ...replay(users, []),
      profiles: ['ann'],
      profilesInTeam: { team: new Set() },
      profilesInChannel: { town: new Set(['ann']), lab: new Set() },
      profilesNotInTeam: { team: new Set() },
    },
  ],
  [
    'a replacing list leaves nobody of the earlier one',
    [
      { type: 'RECEIVED_PROFILE_NOT_IN_CHANNEL', data: { id: 'lab', user_id: 'ann' } },
      { type: 'RECEIVED_PROFILES_LIST_NOT_IN_CHANNEL_AND_REPLACE', id: 'lab', data: [] },
    ],
    (state) => state.profilesNotInChannel,
    { lab: new Set() },
  ],
  [
    'a loaded list of members, or of others, takes them out of the opposite one; what was not loaded stays unknown',
    [
      { type: 'RECEIVED_PROFILES_LIST_NOT_IN_CHANNEL', id: 'town', data: [user('ben'), user('cem')] },
      { type: 'RECEIVED_PROFILES_LIST_IN_CHANNEL', id: 'town', data: [user('cem')] },
      { type: 'RECEIVED_PROFILES_LIST_NOT_IN_CHANNEL', id: 'new', data: [user('ann')] },
    ],
    (state) => [state.profilesInChannel, state.profilesNotInChannel],
    [
      { town: new Set(['ann', 'cem']), lab: new Set(['ben']) },
      { town: new Set(['ben']), new: new Set(['ann']) },
    ],
  ],
  [
    'members of several channels arrive together, the first copy of a user counts',
    [
      {
        type: 'RECEIVED_BATCHED_PROFILES_IN_CHANNEL',
        data: [
          { data: { channelId: 'lab', users: [user('cem')], statuses: [{ user_id: 'cem', status: 'online' }] } },
          { data: { channelId: 'new', users: [user('cem', { username: 'late' })] } },
        ],
      },
    ],
    (state) => [state.profilesInChannel.lab, state.profilesInChannel.new, state.profiles.cem, state.statuses],
    [new Set(['ben', 'cem']), new Set(['cem']), user('cem'), { ben: 'away', cem: 'online' }],
  ],
  [
    'a user’s own record keeps the accepted terms, signing in replaces it',
    [
      { type: 'RECEIVED_ME', payload: user('ann', { terms_of_service_id: 'sent' }) },
      { type: 'LOGIN', data: { user: user('ben', { terms_of_service_id: 'sent' }) } },
    ],
    (state) => [state.currentUserId, state.profiles.ann?.terms_of_service_id, state.profiles.ben?.terms_of_service_id],
    ['ben', 'old', 'sent'],
  ],
  [
    'an answer that was on its way while the own record changed is too old',
    [
      { type: 'RECEIVED_ME', data: user('ann', { nickname: 'Annie', update_at: 2 }) },
      { type: 'RECEIVED_ME', data: user('ann', { nickname: 'Ann', update_at: 1 }) },
    ],
    (state) => state.profiles.ann?.nickname,
    'Annie',
  ],
])('%s', (_, actions, view, expected) => {
  expect(view(replay(users, actions, loaded))).toEqual(expected);
});

test('what is known already leaves the very same state', () => {
  const actions = [
    { type: 'RECEIVED_STATUSES', data: [{ user_id: 'ben', status: 'away', manual: true }] },
    { type: 'PROFILE_NO_LONGER_VISIBLE', data: { user_id: 'nobody' } },
    { type: 'RECEIVED_REVOKED_SESSION', sessionId: 'none' },
    { type: 'LOGOUT_SUCCESS' },
  ];
  expect(replay(users, actions, loaded)).toBe(loaded);
});
