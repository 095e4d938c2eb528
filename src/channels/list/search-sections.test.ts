import { buildSections, type SectionKey } from '@/channels/list/search-sections';
import type { UserRecord } from '@/client/records';
import { keyBy } from '@/entities/general/key-by';
import { completeState } from '@/store/root-reducer';
import { makeChannel, makeMember, makePreferences, makeTeam, makeTeamMember, makeUser } from '@/testing/fixtures';

const channels = [
  makeChannel('annex', { total_msg_count: 3 }),
  makeChannel('hanna', { type: 'P' }),
  makeChannel('canna'),
  makeChannel('manna', { delete_at: 5 }),
  makeChannel('d-ann', { team_id: '', type: 'D', name: 'ann__me' }),
  makeChannel('d-joe', { team_id: '', type: 'D', name: 'joe__me', total_msg_count: 1 }),
  makeChannel('g-three', { team_id: '', type: 'G', display_name: 'ben, cy, me' }),
];
const users = [
  makeUser('me'),
  makeUser('ann'),
  makeUser('ben', { nickname: 'Hannah' }),
  makeUser('cy'),
  makeUser('joe', { first_name: 'Joe', last_name: 'Banner' }),
  makeUser('joanna'),
  makeUser('zoe', { first_name: 'Jo', last_name: 'Anna' }),
  makeUser('susanna'),
];
const state = completeState({
  entities: {
    general: { config: { RestrictDirectMessage: 'any' } },
    users: {
      currentUserId: 'me',
      profiles: keyBy(users, ({ id }) => id),
      profilesInChannel: { 'g-three': new Set(['ben', 'cy', 'me']) },
    },
    teams: {
      currentTeamId: 'team',
      teams: { team: makeTeam('team') },
      myMembers: { team: makeTeamMember('team') },
    },
    channels: {
      channels: keyBy(channels, ({ id }) => id),
      channelsInTeam: {
        team: new Set(['annex', 'hanna', 'canna', 'manna']),
        '': new Set(['d-ann', 'd-joe', 'g-three']),
      },
      myMembers: keyBy(
        ['annex', 'hanna', 'manna', 'd-ann', 'd-joe', 'g-three'].map((id) => makeMember(id)),
        (member) => member.channel_id,
      ),
    },
    preferences: {
      myPreferences: makePreferences(
        ['direct_channel_show', 'ann', 'true'],
        ['direct_channel_show', 'susanna', 'false'],
        ['favorite_channel', 'g-three', 'true'],
      ),
    },
  },
});

test.each<[string, string, SectionKey[] | undefined, string[]]>([
  [
    'by every name, each in one section',
    'ANNA',
    undefined,
    ['dms: g-three susanna', 'channels: hanna', 'members: ben joanna zoe', 'nonmembers: canna', 'archived: manna'],
  ],
  ['what is unread first', 'annex', undefined, ['unreads: annex']],
  ['who has just written by their full name', 'joe ban', undefined, ['unreads: d-joe']],
  [
    'only the sections that are wanted',
    'ann',
    ['nonmembers', 'dms'],
    ['nonmembers: canna', 'dms: d-ann g-three susanna'],
  ],
  ['nothing', 'xyz', undefined, []],
])('a search finds %s', (_, term, order, expected) => {
  const found = buildSections(state, term, order).map(
    ({ id, data }) => `${id}: ${data.map((entry) => entry.id).join(' ')}`,
  );
  expect(found).toEqual(expected);
});

test('people whose names change move to their new places', () => {
  const findPeople = (profiles: UserRecord[]) => {
    const { users } = state.entities;
    const changed = { ...state.entities, users: { ...users, profiles: keyBy(profiles, ({ id }) => id) } };
    return buildSections({ ...state, entities: changed }, 'a', ['members']).flatMap(({ data }) =>
      data.map(({ id }) => id),
    );
  };
  const [abe, dan, ida] = [makeUser('abe'), makeUser('dan'), makeUser('ida')];
  expect(findPeople([ida, abe])).toEqual(['abe', 'ida']);
  expect(findPeople([dan, { ...abe, username: 'pia' }, ida])).toEqual(['dan', 'ida', 'abe']);
});
