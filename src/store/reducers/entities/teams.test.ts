import type { AnyAction } from '@/client/actions/types';
import { teams } from '@/store/reducers/entities/teams';
import type { TeamsState } from '@/store/state';
import { replay } from '@/testing/replay';

const team = (id: string, type: string, delete_at = 0) => ({ id, type, delete_at });
const member = (team_id: string, delete_at = 0) => ({ team_id, user_id: 'me', delete_at });

const login = (companies: string[]) => ({
  type: 'LOGIN',
  data: {
    teams: [team('global', 'O'), ...companies.map((id) => team(id, 'C'))],
    teamMembers: [member('global'), ...companies.map((id) => member(id)), member('left', 5)],
    teamUnreads: [{ team_id: 'global', msg_count: 3, mention_count: 1 }],
  },
});
const signedIn = replay(teams, [login(['company'])]);

const current = (state: TeamsState) => [state.currentTeamId, state.currentCompanyTeamId];
const unread = ({ myMembers }: TeamsState) =>
  Object.values(myMembers).map(({ team_id, msg_count, mention_count }) => [team_id, msg_count, mention_count]);

test.each<[string, AnyAction[], (state: TeamsState) => unknown, unknown]>([
  ['signing in chooses a team of each kind', [], current, ['global', 'company']],
  ['without a company there is no company team', [login([])], current, ['global', '']],
  [
    'a membership has its unread counts, and one that ended is not kept',
    [],
    unread,
    [
      ['global', 3, 1],
      ['company', undefined, undefined],
    ],
  ],
  [
    'new messages and mentions raise the counts, and no count falls below 0',
    [
      { type: 'INCREMENT_UNREAD_MSG_COUNT', data: { teamId: 'global', amount: 2 } },
      { type: 'INCREMENT_UNREAD_MSG_COUNT', data: { teamId: 'global', amount: 2, onlyMentions: true } },
      { type: 'DECREMENT_UNREAD_MSG_COUNT', data: { teamId: 'global', amount: -1 } },
      { type: 'INCREMENT_UNREAD_MSG_COUNT', data: { teamId: 'company', amount: 2 } },
      { type: 'DECREMENT_UNREAD_MENTION_COUNT', data: { teamId: 'global', amount: 4 } },
      { type: 'RECEIVED_MY_TEAM_UNREADS', data: [{ team_id: 'company', msg_count: 2, mention_count: -3 }] },
    ],
    unread,
    [
      ['global', 4, 0],
      ['company', 2, 0],
    ],
  ],
  [
    'marking the same post unread twice counts it once',
    [
      { type: 'POST_UNREAD_SUCCESS', data: { teamId: 'global', deltaMsgs: 2, mentionCount: 4, deltaMentions: 4 } },
      { type: 'POST_UNREAD_SUCCESS', data: { teamId: 'global', deltaMsgs: 0, mentionCount: 4, deltaMentions: 0 } },
    ],
    (state) => unread(state)[0],
    ['global', 5, 5],
  ],
  [
    'a new list of memberships keeps the counts and drops the teams that it lacks',
    [{ type: 'RECEIVED_MY_TEAM_MEMBERS', data: [member('global'), member('new'), member('left', 5)] }],
    unread,
    [
      ['global', 3, 1],
      ['new', 0, 0],
    ],
  ],
  [
    'a deleted team is known still, but nobody belongs to it',
    [{ type: 'RECEIVED_TEAMS_LIST', data: [team('company', 'C', 9)] }],
    (state) => [Object.keys(state.teams), Object.keys(state.myMembers)],
    [['global', 'company'], ['global']],
  ],
  [
    'signing out forgets the company alone',
    [{ type: 'LOGOUT_SUCCESS' }],
    (state) => state,
    { ...signedIn, currentCompanyTeamId: '' },
  ],
])('%s', (_, actions, view, expected) => {
  expect(view(replay(teams, actions, signedIn))).toEqual(expected);
});
