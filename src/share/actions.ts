import type { PlainThunk } from '@/client/actions/types';
import { ViewTypes } from '@/client/constants/views';
import { getChannelsNameMapInTeam, getRedirectChannelNameForTeam } from '@/entities/channels/selectors';
import { getVisibleTeammate } from '@/entities/preferences/selectors';
import { getMissingProfilesByIds } from '@/entities/users/profiles';
import { loadChannelsForTeam } from '@/shell/chat/channel';

/** The team whose channels are offered. */
export const extensionSelectTeamId = (teamId: string) => ({ type: ViewTypes.EXTENSION_SELECTED_TEAM_ID, data: teamId });

/** Loads the channels of a team and answers the one to begin with, or nothing when none is known. */
export const getTeamChannels =
  (teamId: string): PlainThunk<Promise<string>> =>
  async (dispatch, getState) => {
    // Without a connection those that are stored will do.
    await dispatch(loadChannelsForTeam(teamId));
    const state = getState();
    // Of people who are gone the app has no need to know, but here they are not offered.
    void dispatch(getMissingProfilesByIds(getVisibleTeammate(state)));
    return getChannelsNameMapInTeam(state, teamId)[getRedirectChannelNameForTeam(state, teamId)]?.id ?? '';
  };
