import {
  filterDirectAndGroupMessages,
  filterMyChannels,
  filterOtherChannels,
  getChannelMention,
} from '@/composer/suggestions/channels';
import { filterMembersInChannel, filterMembersInCurrentTeam } from '@/composer/suggestions/people';
import { toRows } from '@/composer/suggestions/rows';
import { completeState } from '@/store/root-reducer';
import { makeChannel, makeMember, makeUser } from '@/testing/fixtures';

const byId = <T extends { id: string }>(list: T[]) => Object.fromEntries(list.map((record) => [record.id, record]));
const users = [
  makeUser('me'),
  makeUser('u10', { username: 'user10', email: 'x@oak.example' }),
  makeUser('u2', { username: 'user2', last_name: 'Oakley' }),
  makeUser('gone', { nickname: 'Oaky', delete_at: 5 }),
];
const channels = [
  makeChannel('town', { display_name: 'Town Square' }),
  makeChannel('old', { display_name: 'Town Archive', delete_at: 5 }),
  makeChannel('away', { display_name: 'Town Hall' }),
  makeChannel('dm', { type: 'D', team_id: '', name: 'me__u2', display_name: '' }),
  makeChannel('gm', { type: 'G', team_id: '', name: 'hash', display_name: 'me, user10, user2' }),
];
const state = completeState({
  entities: {
    teams: { currentTeamId: 'team' },
    users: {
      currentUserId: 'me',
      profiles: byId(users),
      profilesInChannel: { town: new Set(['u10', 'gone', 'u2']) },
      profilesInTeam: { team: new Set(['u10', 'gone']) },
    },
    channels: {
      currentChannelId: 'town',
      channels: byId(channels),
      channelsInTeam: { team: new Set(['town', 'old', 'away']), '': new Set(['dm', 'gm']) },
      myMembers: byId(['town', 'dm', 'gm'].map((id) => ({ ...makeMember(id), id }))),
    },
  },
});

test('people are found by any of their names, in the order of their usernames', () => {
  expect(filterMembersInChannel(state, null)).toBeNull();
  expect(filterMembersInChannel(state, '')).toEqual(['u2', 'u10']);
  expect(filterMembersInChannel(state, 'oak')).toEqual(['u2', 'u10']);
  expect(filterMembersInChannel(state, 'oak', 'elsewhere')).toEqual([]);
  expect(filterMembersInCurrentTeam(state, 'oak')).toEqual(['gone', 'u10']);
});

test('channels are found by how their names begin, archived ones only by name', () => {
  expect(filterMyChannels(state, 'town s')).toEqual(['town']);
  expect(filterOtherChannels(state, '')).toEqual(['away']);
  expect(filterOtherChannels(state, 'town')).toEqual(['old', 'away']);
});

test('a search finds conversations by who is in them, and names them so', () => {
  expect(filterDirectAndGroupMessages(state, 'user2')).toEqual(['dm']);
  expect(filterDirectAndGroupMessages(state, 'me,')).toEqual(['gm']);
  expect(['dm', 'gm', 'town'].map((id) => getChannelMention(state, id))).toEqual([
    '@user2',
    '@me,user10,user2',
    'town',
  ]);
});

test('sections are one list of rows of known heights, and the row that begins as was written is the likely one', () => {
  const shared = { rowHeight: 48, Row: () => null, choose: () => {} };
  const isLikely = (id: string) => id.startsWith('b');
  const { ids, at, indexOf, likely } = toRows([
    { ...shared, key: 'in', title: 'suggestion.mention.members', rows: ['a-b', 'c'], isLikely },
    { ...shared, key: 'out', rows: ['b'], isLikely },
  ]);
  expect(ids.map((_, index) => [at(index).id, at(index).offset])).toEqual([
    [undefined, 0],
    ['a-b', 26],
    ['c', 74],
    ['b', 122],
  ]);
  expect(['in-a-b', 'out-b', 'out-c', ''].map(indexOf)).toEqual([1, 3, -1, -1]);
  expect(likely).toBe('out-b');
});
