import * as device from '@/platform/device';
import { getUnsent } from '@/store/persistence/clean-up';
import type { PartialState, StoreState } from '@/store/state';

/** What stays when a signed-in person has the stored data reset: the session, the preferences and the errors. */
export function getStateForReset(initialState: StoreState, currentState: StoreState): StoreState {
  const { entities, views } = currentState;
  const { currentUserId, profiles } = entities.users;
  const currentUser = profiles[currentUserId];
  return {
    ...initialState,
    app: { ...currentState.app, previousVersion: device.appVersion },
    entities: {
      ...initialState.entities,
      general: entities.general,
      users: {
        ...initialState.entities.users,
        currentUserId,
        profiles: currentUser ? { [currentUserId]: currentUser } : {},
      },
      teams: { ...initialState.entities.teams, currentTeamId: entities.teams.currentTeamId },
      preferences: entities.preferences,
    },
    errors: currentState.errors,
    views: {
      ...initialState.views,
      selectServer: { ...initialState.views.selectServer, serverUrl: views.selectServer.serverUrl },
      root: { ...initialState.views.root, hydrationComplete: true },
    },
    _persist: { rehydrated: true },
  };
}

/** The same after a crash, with what the person has written: that is nowhere else. */
export function getStateForRelaunch(initialState: StoreState, currentState: StoreState): PartialState {
  const reset = getStateForReset(initialState, currentState);
  const { channel, thread } = currentState.views;
  return {
    ...reset,
    entities: { ...reset.entities, ...getUnsent(currentState.entities) },
    views: {
      ...reset.views,
      channel: { ...reset.views.channel, drafts: channel.drafts },
      thread: { ...reset.views.thread, drafts: thread.drafts },
    },
  };
}
