import type { PlainThunk } from '@/client/actions/types';
import { WebsocketEvents } from '@/client/constants/websocket-events';
import type { ServerEvent } from '@/client/records';
import * as channels from '@/shell/live/channels';
import type { EventAction } from '@/shell/live/frame';
import * as posts from '@/shell/live/posts';
import * as session from '@/shell/live/session';
import { handleUserTypingEvent } from '@/shell/live/typing';

/** For what changes posts or what is unread: the posts that wait to be stored together are stored first. */
const afterPosts =
  (action: EventAction): EventAction =>
  (frame) =>
  (dispatch) => {
    dispatch(posts.storeArrivedPosts());
    return dispatch(action(frame));
  };

const actions = new Map<string, EventAction>([
  [WebsocketEvents.POSTED, posts.handleNewPost],
  [WebsocketEvents.EPHEMERAL_MESSAGE, posts.handleNewPost],
  [WebsocketEvents.POST_EDITED, afterPosts(posts.handlePostEdited)],
  [WebsocketEvents.POST_DELETED, afterPosts(posts.handlePostDeleted)],
  [WebsocketEvents.POST_UNREAD, afterPosts(posts.handlePostUnread)],
  [WebsocketEvents.REACTION_ADDED, afterPosts(posts.handleReactionAdded)],
  [WebsocketEvents.REACTION_REMOVED, afterPosts(posts.handleReactionRemoved)],
  [WebsocketEvents.TYPING, handleUserTypingEvent],
  [WebsocketEvents.USER_ADDED, channels.handleUserAdded],
  [WebsocketEvents.USER_REMOVED, afterPosts(channels.handleUserRemoved)],
  [WebsocketEvents.CHANNEL_CREATED, channels.handleChannelCreated],
  [WebsocketEvents.CHANNEL_DELETED, afterPosts(channels.handleChannelDeleted)],
  [WebsocketEvents.CHANNEL_UNARCHIVED, channels.handleChannelRestored],
  [WebsocketEvents.CHANNEL_UPDATED, channels.handleChannelUpdated],
  [WebsocketEvents.CHANNEL_CONVERTED, channels.handleChannelConverted],
  [WebsocketEvents.CHANNEL_VIEWED, afterPosts(channels.handleChannelViewed)],
  [WebsocketEvents.CHANNEL_MEMBER_UPDATED, channels.handleChannelMemberUpdated],
  [WebsocketEvents.CHANNEL_SCHEME_UPDATED, channels.handleSchemeUpdated],
  [WebsocketEvents.DIRECT_ADDED, channels.handleDirectAdded],
  [WebsocketEvents.ADDED_TO_TEAM, session.handleAddedToTeam],
  [WebsocketEvents.LEAVE_TEAM, session.handleLeaveTeam],
  [WebsocketEvents.UPDATE_TEAM, session.handleTeamUpdated],
  [WebsocketEvents.USER_UPDATED, session.handleUserUpdated],
  [WebsocketEvents.USER_ROLE_UPDATED, session.handleUserRoleUpdated],
  [WebsocketEvents.ROLE_ADDED, session.handleRoleUpdated],
  [WebsocketEvents.ROLE_UPDATED, session.handleRoleUpdated],
  [WebsocketEvents.ROLE_REMOVED, session.handleRoleRemoved],
  [WebsocketEvents.STATUS_CHANGED, session.handleStatusChanged],
  [WebsocketEvents.PREFERENCE_CHANGED, session.handlePreferenceChanged],
  [WebsocketEvents.PREFERENCES_CHANGED, session.handlePreferencesChanged],
  [WebsocketEvents.PREFERENCES_DELETED, session.handlePreferencesDeleted],
  [WebsocketEvents.EMOJI_ADDED, session.handleEmojiAdded],
  [WebsocketEvents.HELLO, session.handleHello],
  [WebsocketEvents.CONFIG_CHANGED, session.handleConfigChanged],
  [WebsocketEvents.OPEN_DIALOG, session.handleOpenDialog],
  [WebsocketEvents.NOTIFICATION_ADDED, session.handleNotificationAdded],
  [WebsocketEvents.NOTIFICATION_UPDATED, session.handleNotificationUpdated],
]);

/** What cannot be read or loaded leaves the store as it is; other events go on. */
export const handleEvent =
  (frame: ServerEvent): PlainThunk<Promise<void>> =>
  async (dispatch) => {
    const action = actions.get(frame.event);
    if (!action) return;
    try {
      await dispatch(action(frame));
    } catch (error) {
      console.warn(`The event "${frame.event}" had no effect`, error);
    }
  };
