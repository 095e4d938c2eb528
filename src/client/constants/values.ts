/** The states of a tracked request. */
export const RequestStatus = {
  NOT_STARTED: 'not_started',
  STARTED: 'started',
  SUCCESS: 'success',
  FAILURE: 'failure',
  CANCELLED: 'cancelled',
} as const;

export const Alerts = {
  ALERT_NOTIFICATION: 'notification',
  ALERT_DEVELOPER: 'developer',
  ALERT_ERROR: 'error',
} as const;

export const Teams = { TEAM_TYPE_OPEN: 'O', TEAM_TYPE_INVITE: 'I' } as const;

export const Emoji = { SORT_BY_NAME: 'name' } as const;

/** What a user group can be linked to. */
export const Groups = { SYNCABLE_TYPE_TEAM: 'team', SYNCABLE_TYPE_CHANNEL: 'channel' } as const;

/** Values of a channel membership's `ignore_channel_mentions`. */
export const Users = {
  IGNORE_CHANNEL_MENTIONS_ON: 'on',
  IGNORE_CHANNEL_MENTIONS_OFF: 'off',
  IGNORE_CHANNEL_MENTIONS_DEFAULT: 'default',
} as const;

const prepackaged: readonly string[] = [];

export const Plugins = {
  /** Ids of the plug-ins that the server ships with. */
  PREPACKAGED_PLUGINS: prepackaged,
  // The server's numbers for the time before and after "running", which is 2.
  PLUGIN_STATE_STARTING: 1,
  PLUGIN_STATE_STOPPING: 3,
} as const;
