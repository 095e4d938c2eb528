import { EmojiTypes } from '@/client/action-types/emoji';
import { GeneralTypes } from '@/client/action-types/general';
import { IntegrationTypes } from '@/client/action-types/integrations';
import { NotificationTypes } from '@/client/action-types/posts';
import { PreferenceTypes } from '@/client/action-types/preferences';
import { TeamTypes } from '@/client/action-types/teams';
import { RoleTypes, UserTypes } from '@/client/action-types/users';
import { batchActions } from '@/client/actions/batch';
import type { StoreAction } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { Preferences } from '@/client/constants/preferences';
import type {
  ActivityNotification,
  ClientConfig,
  CustomEmojiRecord,
  PreferenceRecord,
  RoleRecord,
  TeamRecord,
  UserRecord,
} from '@/client/records';
import { EventEmitter } from '@/common/events';
import { getCurrentChannelId, getCurrentTeamId, getCurrentUser, getCurrentUserId, getTeams } from '@/entities/base';
import { getAllChannels } from '@/entities/channels/selectors';
import { getPost } from '@/entities/posts/loading';
import { getPost as selectPost } from '@/entities/posts/selectors';
import { withoutUnderway } from '@/entities/preferences/actions';
import { isGuest } from '@/entities/users/helpers';
import { isRecord } from '@/platform/common';
import { isOpen } from '@/platform/navigation';
import { getAddedDmUsersIfNecessary } from '@/shell/chat/sidebar';
import { notVisibleUsersActions } from '@/shell/live/channels';
import { type EventAction, recordOf, textOf } from '@/shell/live/frame';
import { resetToChannel } from '@/shell/navigation/navigation';
import { getMe } from '@/shell/session/session';
import { selectDefaultTeam, selectOwnCompany } from '@/shell/session/team-selection';

/** Stores the record that the event brings; nothing when it brings none. */
const storeRecord =
  <Data>(member: string, received: (data: Data) => StoreAction): EventAction =>
  (frame) =>
  (dispatch) => {
    if (frame.data[member]) dispatch(received(recordOf<Data>(frame, member)));
  };

export const handleTeamUpdated = storeRecord('team', (data: TeamRecord) => ({ type: TeamTypes.UPDATED_TEAM, data }));
export const handleRoleUpdated = storeRecord('role', (data: RoleRecord) => ({ type: RoleTypes.RECEIVED_ROLE, data }));
export const handleRoleRemoved = storeRecord('role', (data: RoleRecord) => ({ type: RoleTypes.ROLE_DELETED, data }));
export const handleEmojiAdded = storeRecord('emoji', (data: CustomEmojiRecord) => ({
  type: EmojiTypes.RECEIVED_CUSTOM_EMOJI,
  data,
}));
export const handlePreferencesDeleted = storeRecord('preferences', (data: PreferenceRecord[]) => ({
  type: PreferenceTypes.DELETED_PREFERENCES,
  data: withoutUnderway(data, true),
}));
export const handleOpenDialog = storeRecord('dialog', (data: unknown) => ({
  type: IntegrationTypes.RECEIVED_DIALOG,
  data,
}));
export const handleNotificationAdded = storeRecord('notification', (data: ActivityNotification) => ({
  type: NotificationTypes.ADDED_NOTIFICATION,
  data,
}));
export const handleNotificationUpdated = storeRecord('notification', (data: ActivityNotification) => ({
  type: NotificationTypes.UPDATED_NOTIFICATION,
  data,
}));

// --- Teams ---

export const handleAddedToTeam: EventAction = (frame) => async (dispatch, getState) => {
  const [team, unreads] = await Promise.all([Client4.getTeam(textOf(frame, 'team_id')), Client4.getMyTeamUnreads()]);
  const actions = [
    { type: TeamTypes.RECEIVED_TEAM, data: team },
    { type: TeamTypes.RECEIVED_MY_TEAM_UNREADS, data: unreads },
  ];
  dispatch(batchActions(actions, 'BATCH_WS_TEAM_ADDED'));
  await dispatch(selectOwnCompany());
  // Whoever had no team has been waiting for this one.
  if (getCurrentTeamId(getState())) return;
  await dispatch(selectDefaultTeam());
  if (getCurrentTeamId(getState()) && isOpen('SelectTeam')) await resetToChannel({ disableTermsModal: true });
};

export const handleLeaveTeam: EventAction = (frame) => (dispatch, getState) => {
  const state = getState();
  const teamId = textOf(frame, 'team_id');
  const team = getTeams(state)[teamId];
  if (textOf(frame, 'user_id') !== getCurrentUserId(state) || !team) return;
  const open = getAllChannels(state)[getCurrentChannelId(state)];
  const hidden = isGuest(getCurrentUser(state)) ? notVisibleUsersActions(state) : [];
  dispatch(batchActions([{ type: TeamTypes.LEAVE_TEAM, data: team }, ...hidden], 'BATCH_WS_LEAVE_TEAM'));
  void dispatch(selectOwnCompany());
  if (teamId === getCurrentTeamId(state)) EventEmitter.emit('leave_team');
  else if (open?.team_id === teamId) {
    // Its channels are gone without a word about each.
    const lost = { id: open.id, name: open.display_name, isArchived: false };
    EventEmitter.emit('switch_to_default_channel', getCurrentTeamId(state), lost);
  }
};

// --- Users ---

const isUser = (value: unknown): value is UserRecord => typeof value === 'object' && value !== null && 'id' in value;

export const handleUserUpdated: EventAction = (frame) => async (dispatch, getState) => {
  const { user } = frame.data;
  if (!isUser(user)) return;
  const me = getCurrentUser(getState());
  if (user.id !== me?.id) dispatch({ type: UserTypes.RECEIVED_PROFILES, data: { [user.id]: user } });
  // The event leaves out what only the user may know.
  else if (user.update_at > me.update_at) await dispatch(getMe());
};

export const handleUserRoleUpdated: EventAction = (frame) => async (dispatch) => {
  const roles = await Client4.getRolesByNames(textOf(frame, 'roles').split(' '));
  dispatch({ type: RoleTypes.RECEIVED_ROLES, data: roles });
};

export const handleStatusChanged: EventAction = (frame) => (dispatch) => {
  const data = [{ user_id: textOf(frame, 'user_id'), status: textOf(frame, 'status') }];
  dispatch({ type: UserTypes.RECEIVED_STATUSES, data });
};

// --- Preferences ---

const storePreferences =
  (preferences: PreferenceRecord[], batch: string): ReturnType<EventAction> =>
  async (dispatch, getState) => {
    const profiles = await getAddedDmUsersIfNecessary(getState(), preferences);
    const data = withoutUnderway(preferences);
    dispatch(batchActions([{ type: PreferenceTypes.RECEIVED_PREFERENCES, data }, ...profiles], batch));
  };

export const handlePreferenceChanged: EventAction = (frame) =>
  storePreferences([recordOf(frame, 'preference')], 'BATCH_WS_PREFERENCE_CHANGED');

export const handlePreferencesChanged: EventAction = (frame) => async (dispatch, getState) => {
  const preferences = recordOf<PreferenceRecord[]>(frame, 'preferences');
  for (const { category, name } of preferences) {
    if (category === Preferences.CATEGORY_FLAGGED_POST && !selectPost(getState(), name)) void dispatch(getPost(name));
  }
  await dispatch(storePreferences(preferences, 'BATCH_WS_PREFERENCES_CHANGED'));
};

// --- The server ---

export const handleHello: EventAction = (frame) => () => {
  const version = textOf(frame, 'server_version');
  if (!version || version === Client4.serverVersion) return;
  Client4.serverVersion = version;
  EventEmitter.emit('server_version_changed', version);
};

const isClientConfig = (value: unknown): value is ClientConfig => isRecord(value);

export const handleConfigChanged: EventAction = (frame) => (dispatch) => {
  const { config } = frame.data;
  if (!isClientConfig(config)) return;
  EventEmitter.emit('config_changed', config);
  dispatch({ type: GeneralTypes.CLIENT_CONFIG_RECEIVED, data: config });
};
