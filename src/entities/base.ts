import type { ChannelMembership, Dict, TeamMembership, TeamRecord, UserRecord } from '@/client/records';
import type { StoreState } from '@/store/state';

// Who is signed in, which team and channel are open, and what the selectors of all areas start from. This file knows no
// area, so that they can all read it.

export const getCurrentUserId = (state: StoreState): string => state.entities.users.currentUserId;
export const getUsers = (state: StoreState): Dict<UserRecord> => state.entities.users.profiles;
export const getCurrentUser = (state: StoreState): UserRecord | undefined => getUsers(state)[getCurrentUserId(state)];

export const getCurrentChannelId = (state: StoreState): string => state.entities.channels.currentChannelId;
export const getMyChannelMemberships = (state: StoreState): Dict<ChannelMembership> =>
  state.entities.channels.myMembers;
export const getMyCurrentChannelMembership = (state: StoreState): ChannelMembership | null =>
  getMyChannelMemberships(state)[getCurrentChannelId(state)] ?? null;

export const getCurrentTeamId = (state: StoreState): string => state.entities.teams.currentTeamId;
export const getCurrentCompanyTeamId = (state: StoreState): string => state.entities.teams.currentCompanyTeamId;
export const getTeams = (state: StoreState): Dict<TeamRecord> => state.entities.teams.teams;
export const getTeam = (state: StoreState, teamId: string): TeamRecord | undefined => getTeams(state)[teamId];
export const getTeamMemberships = (state: StoreState): Dict<TeamMembership> => state.entities.teams.myMembers;
