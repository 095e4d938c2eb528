import { GeneralTypes } from '@/client/action-types/general';
import { TeamTypes } from '@/client/action-types/teams';
import { batchActions } from '@/client/actions/batch';
import type { PlainThunk, StoreAction, Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import { ViewTypes } from '@/client/constants/views';
import type { ClientConfig, PostRecord } from '@/client/records';
import { toError } from '@/common/errors';
import { EventEmitter } from '@/common/events';
import { getCurrentTeamId, getCurrentUserId, getTeamMemberships, getTeams } from '@/entities/base';
import { fetchMyChannelsAndMembers } from '@/entities/channels/actions';
import { getDataRetentionPolicy } from '@/entities/general/server';
import { receivedNewPost } from '@/entities/posts/actions';
import { getMyTeamMembers, getMyTeams } from '@/entities/teams/loading';
import { openChannel } from '@/shell/open-channel';
import { type loadTimeCounters, recordTime } from '@/shell/reports/telemetry';
import { initialState } from '@/store/initial-state';
import { type getStateForRelaunch, getStateForReset } from '@/store/persistence/reset';

/**
 * Announces that the app leaves the screen, with the state as it stands. Nothing in the app reads it: what is stored is
 * trimmed at each writing, in `store/persistence/transforms.ts`.
 */
export const startDataCleanup = (): PlainThunk => (dispatch, getState) => {
  dispatch({ type: ViewTypes.DATA_CLEANUP, payload: getState() });
};

type LoadedConfig = { config: ClientConfig; error?: undefined } | { error: Error; config?: undefined };

export const loadServerConfig = (): PlainThunk<Promise<LoadedConfig>> => async (dispatch, getState) => {
  try {
    const isSignedIn = Boolean(getCurrentUserId(getState()));
    const config = await Client4.getClientConfigOld();
    const actions: StoreAction[] = [{ type: GeneralTypes.CLIENT_CONFIG_RECEIVED, data: config }];
    if (isSignedIn) {
      if (config.DataRetentionEnableMessageDeletion === 'true') void dispatch(getDataRetentionPolicy());
      else actions.push({ type: GeneralTypes.RECEIVED_DATA_RETENTION_POLICY, data: {} });
    }
    dispatch(batchActions(actions, 'BATCH_LOAD_SERVER_CONFIG'));
    return { config };
  } catch (thrown) {
    return { error: toError(thrown) };
  }
};

export const handleSelectTeamAndChannel =
  (teamId: string, channelId: string): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (teamId !== getCurrentTeamId(getState())) dispatch({ type: TeamTypes.SELECT_TEAM, data: teamId });
    if (channelId) await dispatch(openChannel(channelId));
  };

type Addressed = { data?: { channel_id?: string; team_id?: string } };

/**
 * Opens the team and the channel that a push names, and loads what is missing for that. Only the banner `Notification`
 * uses it; what the phone shows by itself reaches the app as the event NOTIFICATION_IN_APP.
 */
export const loadFromPushNotification =
  ({ data = {} }: Addressed): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const state = getState();
    const channelId = data.channel_id ?? '';
    const teamId = data.team_id || getCurrentTeamId(state);
    const loads: Promise<unknown>[] = [];

    if (teamId && !(getTeams(state)[teamId] && getTeamMemberships(state)[teamId])) {
      loads.push(dispatch(getMyTeams()), dispatch(getMyTeamMembers()));
    }
    if (channelId && !state.entities.channels.channels[channelId]) {
      loads.push(dispatch(fetchMyChannelsAndMembers(teamId)));
    }
    await Promise.all(loads);
    await dispatch(handleSelectTeamAndChannel(teamId, channelId));
  };

/** Empties the stored data but for the session, which the listener of the event then loads anew. */
export const purgeOfflineStore =
  (getNextState: typeof getStateForRelaunch = getStateForReset): PlainThunk =>
  (dispatch, getState) => {
    dispatch({ type: General.OFFLINE_STORE_PURGE, state: getNextState(initialState, getState()) });
    EventEmitter.emit('RESTART_APP');
  };

/** For a host whose notifications have a box for an answer; those of the app have none. */
export const createPostForNotificationReply =
  (post: Partial<PostRecord> & Pick<PostRecord, 'channel_id' | 'message'>): Thunk<PostRecord> =>
  async (dispatch, getState) => {
    const now = Date.now();
    const pending_post_id = post.pending_post_id || `${getCurrentUserId(getState())}:${now}`;
    try {
      const data = await Client4.createPost({ ...post, pending_post_id, update_at: now, create_at: 0 });
      dispatch(receivedNewPost(data));
      return { data };
    } catch (thrown) {
      return { error: toError(thrown) };
    }
  };

export const recordLoadTime =
  (screenName: string, category: keyof typeof loadTimeCounters): PlainThunk<Promise<void>> =>
  async (_dispatch, getState) =>
    recordTime(screenName, category, getCurrentUserId(getState()));

/** The link that waits to be followed; an empty one waits for nothing. */
export const setDeepLinkURL = (url: string) => ({ type: ViewTypes.SET_DEEP_LINK_URL, url });
