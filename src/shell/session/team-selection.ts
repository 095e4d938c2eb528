/*
 * Decides which global team and which company team are open, and keeps both ids in the store. At
 * the start the default choice looks for a global team among the user's memberships, asks the
 * server if there is none, and sends a navigation event when that gives nothing. Otherwise it
 * opens the global team first and then picks the company. The company step also works alone, since
 * it reads the state afresh.
 */
import { ChannelTypes } from '@/client/action-types/channels';
import { TeamTypes } from '@/client/action-types/teams';
import { batchActions } from '@/client/actions/batch';
import type { PlainThunk } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import type { TeamRecord } from '@/client/records';
import { EventEmitter } from '@/common/events';
import { ownFirst } from '@/common/list-maps';
import {
  getCurrentCompanyTeamId,
  getCurrentTeamId,
  getCurrentUser,
  getTeamMemberships,
  getTeams,
} from '@/entities/base';
import {
  getBulletinChannelsInTeam,
  getChannelIdByName,
  getCurrentBBChannelInTeam,
} from '@/entities/channels/selectors';
import { getMyTeams as loadMyTeams } from '@/entities/teams/loading';
import type { StoreState } from '@/store/state';

const firstOfType =
  (type: string) =>
  (teams: readonly TeamRecord[]): TeamRecord | undefined =>
    teams.find((team) => team.type === type);

export const selectFirstAvailableTeam = firstOfType(General.GLOBAL_TEAM);
export const selectAvailableCompanyTeam = firstOfType(General.COMPANY_TEAM);

/** Opens a team together with its board. */
export const handleTeamChange =
  (teamId: string): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const state = getState();
    // An empty id or the team that is already open changes nothing, so the selected channel stays
    // as well.
    if (!teamId || teamId === getCurrentTeamId(state)) return;
    const boards = getBulletinChannelsInTeam(state, teamId);
    // An empty id from the lookup by name counts as not found, too.
    const channelId =
      getChannelIdByName(boards, General.STATIC_CHANNEL_NAMES.BULLETIN) || getCurrentBBChannelInTeam(state, teamId);
    const actions = [
      { type: TeamTypes.SELECT_TEAM, data: teamId },
      { type: ChannelTypes.SELECT_CHANNEL, data: channelId, extra: {} },
    ];
    // One batch, so that no screen sees the new team with the channel of the old one.
    dispatch(batchActions(actions, 'BATCH_SWITCH_TEAM'));
  };

export const handleCompanyTeamChange =
  (companyTeamId: string): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    // Unlike the global team, an empty id is accepted here: it clears the choice.
    if (companyTeamId === getCurrentCompanyTeamId(getState())) return;
    dispatch({ type: TeamTypes.SELECT_COMPANY_TEAM, data: companyTeamId });
  };

function getOwnTeams(state: StoreState): TeamRecord[] {
  const teams = getTeams(state);
  // A membership whose team is not in the store is dropped.
  return Object.keys(getTeamMemberships(state)).flatMap((id) => teams[id] ?? []);
}

/** Chooses the team of the company that the user works for, also after a change of company on another device. */
export const selectOwnCompany = (): PlainThunk<Promise<void>> => async (dispatch, getState) => {
  const state = getState();
  const company = selectAvailableCompanyTeam(ownFirst(getOwnTeams(state), getCurrentUser(state)));
  // Without a company the empty id replaces one that the user has left.
  await dispatch(handleCompanyTeamChange(company?.id ?? ''));
};

/** Chooses the global team and the company's team of somebody who has none open. */
export const selectDefaultTeam = (): PlainThunk<Promise<void>> => async (dispatch, getState) => {
  const state = getState();
  let global = selectFirstAvailableTeam(getOwnTeams(state));

  if (!global) {
    const { getTeams: all, getMyTeams: own } = state.requests.teams;
    // After a failed request the server is not asked again here; the error event goes out at once.
    const failed = all.status === 'failure' || own.status === 'failure';
    const answer = failed ? undefined : await dispatch(loadMyTeams());
    if (!answer?.data) {
      EventEmitter.emit('NAVIGATION_ERROR_TEAMS');
      return;
    }
    // Searches the answer itself, not the teams that were read from the state before the request.
    global = selectFirstAvailableTeam(answer.data);
  }
  if (!global) {
    EventEmitter.emit('NAVIGATION_NO_TEAMS');
    return;
  }
  await dispatch(handleTeamChange(global.id));
  await dispatch(selectOwnCompany());
};
