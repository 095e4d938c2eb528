/*
 * Runs the thunks of the team choice against a real Redux store built from the app's own reducers,
 * with only calls of the client and the event emitter spied on. The first test checks, row by row,
 * which teams end up chosen and which navigation event is sent. The second feeds live events
 * through the same store and looks at the choice after each one.
 */
import { applyMiddleware, legacy_createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { Client4 } from '@/client/client4';
import { EventEmitter } from '@/common/events';
import type { AppStore } from '@/common/store-holder';
import { handleEvent } from '@/shell/live/events';
import { toServerEvent } from '@/shell/live/frame';
import { selectDefaultTeam } from '@/shell/session/team-selection';
import { appReducers, completeState, createReducer, serviceReducers } from '@/store/root-reducer';
import { makeTeam, makeUser } from '@/testing/fixtures';

const global = makeTeam('global');
const company = makeTeam('company', { type: 'C' });
const earlier = makeTeam('earlier', { type: 'C' });
const me = makeUser('me', { props: { team_id: 'company' } });
const membership = { user_id: 'me', roles: '', delete_at: 0, msg_count: 0, mention_count: 0 };

/**
 * The memberships keep the order of the given list, so a row can decide which company the user
 * joined first.
 */
function storeOf(mine: (typeof global)[]): AppStore {
  const teams = Object.fromEntries(mine.map((team) => [team.id, team]));
  const myMembers = Object.fromEntries(
    mine.map(({ id }) => [id, { ...membership, team_id: id, scheme_user: true, scheme_admin: false }]),
  );
  return legacy_createStore(
    createReducer(serviceReducers, appReducers),
    completeState({ entities: { teams: { teams, myMembers }, users: { currentUserId: 'me', profiles: { me } } } }),
    applyMiddleware(thunk),
  );
}

const chosenIn = (store: AppStore): string[] => {
  const { currentTeamId, currentCompanyTeamId } = store.getState().entities.teams;
  return [currentTeamId, currentCompanyTeamId];
};

type Case = { mine: (typeof global)[]; answer?: (typeof global)[] | Error; chosen: [string, string]; event?: string };

// In the second row the earlier company is listed first, yet the one named in the user's props has
// to win. An answer is given only where the store has no global team, because only then is the
// client asked.
test.each<[string, Case]>([
  ['both teams', { mine: [company, global], chosen: ['global', 'company'] }],
  ['an earlier company, too', { mine: [earlier, company, global], chosen: ['global', 'company'] }],
  ['a team that only the server knows', { mine: [], answer: [global], chosen: ['global', ''] }],
  ['no global team', { mine: [company], answer: [company], chosen: ['', ''], event: 'NAVIGATION_NO_TEAMS' }],
  ['no answer', { mine: [], answer: new Error('No.'), chosen: ['', ''], event: 'NAVIGATION_ERROR_TEAMS' }],
])('a person with %s', async (_name, { mine, answer = [], chosen, event }) => {
  const load = jest.spyOn(Client4, 'getMyTeams');
  if (answer instanceof Error) load.mockRejectedValue(answer);
  else load.mockResolvedValue(answer);
  // Keeps a logged error from reaching a server.
  jest.spyOn(Client4, 'logClientError').mockRejectedValue(new Error('No.'));
  const emit = jest.spyOn(EventEmitter, 'emit');
  const store = storeOf(mine);
  await store.dispatch(selectDefaultTeam());
  expect(chosenIn(store)).toEqual(chosen);
  // Other code may emit as well, so only the navigation events are compared.
  const events = emit.mock.calls.map(([name]) => name).filter((name) => name.startsWith('NAVIGATION'));
  expect(events).toEqual(event ? [event] : []);
  // Spying again on a method that is still spied on returns the same spy, and calls from earlier
  // rows would then be counted.
  jest.restoreAllMocks();
});

test('a change of company on another device shows here, too', async () => {
  const store = storeOf([global, earlier]);
  await store.dispatch(selectDefaultTeam());
  jest.spyOn(Client4, 'getTeam').mockResolvedValue(company);
  jest.spyOn(Client4, 'getMyTeamUnreads').mockResolvedValue([{ team_id: 'company', msg_count: 0, mention_count: 0 }]);
  const seen = [chosenIn(store)];
  // Leaving comes before joining, so the state between them, without a company, is seen too.
  for (const [event, team_id] of [
    ['leave_team', 'earlier'],
    ['added_to_team', 'company'],
  ]) {
    await store.dispatch(handleEvent(toServerEvent({ event, data: { team_id, user_id: 'me' } })));
    seen.push(chosenIn(store));
  }
  expect(seen).toEqual([
    ['global', 'earlier'],
    ['global', ''],
    ['global', 'company'],
  ]);
});
