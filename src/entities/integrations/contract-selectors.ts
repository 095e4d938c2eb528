/*
 * Reads webhooks from the store and narrows the outgoing ones to those whose team_id is the
 * current team's. That list is memoized, so it stays the same array until the hooks or the team
 * change.
 */
import { createSelector } from 'reselect';
import type { Dict } from '@/client/records';
import { getCurrentTeamId } from '@/entities/base';
import type { HookRecord, StoreState } from '@/store/state';

// What the app tells callers outside its own screens.

export const getIncomingHooks = (state: StoreState): Dict<HookRecord> => state.entities.integrations.incomingHooks;
export const getOutgoingHooks = (state: StoreState): Dict<HookRecord> => state.entities.integrations.outgoingHooks;

export const getOutgoingHooksInCurrentTeam = createSelector([getOutgoingHooks, getCurrentTeamId], (hooks, teamId) =>
  Object.values(hooks).filter((hook) => hook.team_id === teamId),
);
