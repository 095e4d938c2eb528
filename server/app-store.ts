/*
 * Gives code that runs against the local server a Redux store with a user already in place. It
 * points the shared client at the server, fetches the user, the teams and the configuration in
 * parallel, and lays them into the initial state.
 */
import { applyMiddleware, legacy_createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { Client4 } from '@/client/client4';
import type { AppStore } from '@/common/store-holder';
import { appReducers, completeState, createReducer, serviceReducers } from '@/store/root-reducer';
import { sid } from './ids';

/** The store of somebody who has just signed in to the local server: the teams are there, and nothing else. */
export async function signedInStore(url: string, username = 'anna'): Promise<AppStore> {
  Client4.setUrl(url);
  // The token is worked out from the username, so no sign-in request is made. It must be set
  // before the three requests below.
  Client4.setToken(sid('toke', username));
  const [me, teams, config] = await Promise.all([Client4.getMe(), Client4.getMyTeams(), Client4.getClientConfigOld()]);
  return legacy_createStore(
    createReducer(serviceReducers, appReducers),
    completeState({
      entities: {
        users: { currentUserId: me.id, profiles: { [me.id]: me } },
        teams: {
          currentTeamId: sid('team', 'commons'),
          teams: Object.fromEntries(teams.map((team) => [team.id, team])),
        },
        general: { config, serverVersion: config.Version },
      },
    }),
    applyMiddleware(thunk),
  );
}
