import type { ChannelRecord, ClientConfig } from '@/client/records';
import type { Notification } from '@/platform/push/types';

/**
 * What has happened, by its name, with what listeners are told of it. Write the name itself where you send an event and
 * where you listen, so that a search finds both ends. Some events have one end in the app; the other is for those who
 * build the app into something larger.
 */
export type AppEvents = {
  // Navigation and the session
  NAVIGATION_RESET: [];
  NAVIGATION_NO_TEAMS: [];
  NAVIGATION_ERROR_TEAMS: [];
  NAVIGATION_CLOSE_MODAL: [];
  NAVIGATION_SHOW_OVERLAY: []; // only listened to
  RESTART_APP: [];
  NOTIFICATION_IN_APP: [notification: Notification];
  close_channel_drawer: []; // only sent
  close_settings_sidebar: []; // only sent
  '@PERMANENT_SIDEBAR_SETTINGS': []; // only sent

  // The server and the live connection
  LOG_ERROR: [error: unknown]; // only sent
  server_version_changed: [version: string];
  config_changed: [config: ClientConfig];
  leave_team: [];
  channel_updated: [channel: ChannelRecord]; // only sent
  channel_viewed: []; // only listened to

  // Channels and writing
  /** The open channel is lost; with it comes which one it was and why. */
  switch_to_default_channel: [teamId: string, lost: LostChannel];
  'scroll-to-bottom': [];
  BLUR_POST_TEXTBOX: []; // only listened to
  /** A message was chosen to be answered, and the sheet for that is gone. */
  answer_begun: [];
  insert_to_draft: [text: string];
  insert_to_comment: [text: string];
  fileMaxWarning: [];
  fileSizeWarning: [text: string | null];

  // Files
  attachment_download: [share: boolean, done: (path?: string) => void];
  'stop-video-playback': []; // only listened to
};

/** `id` where it is not the current one. */
export type LostChannel = { id?: string; name: string; isArchived: boolean };
export type AppEvent = keyof AppEvents;
type Listener<Event extends AppEvent> = (...args: AppEvents[Event]) => void;

// A listener is only ever called with the arguments of the event that it was added for.
const listeners = new Map<AppEvent, readonly Listener<never>[]>();

/**
 * Tells parts of the app that do not know each other what has happened. Listeners run in the order in which they were
 * added; one that throws is reported and does not stop the others.
 */
export const EventEmitter = {
  /** Answers a function that takes the listener off again. */
  on<Event extends AppEvent>(event: Event, listener: Listener<Event>): () => void {
    listeners.set(event, [...(listeners.get(event) ?? []), listener]);
    return () => EventEmitter.off(event, listener);
  },

  off<Event extends AppEvent>(event: Event, listener: Listener<Event>): void {
    const current = listeners.get(event) ?? [];
    const index = current.lastIndexOf(listener);
    if (index >= 0) listeners.set(event, [...current.slice(0, index), ...current.slice(index + 1)]);
  },

  emit<Event extends AppEvent>(event: Event, ...args: AppEvents[Event]): void {
    for (const listener of listeners.get(event) ?? []) {
      try {
        Reflect.apply(listener, undefined, args);
      } catch (error) {
        console.error(error);
      }
    }
  },
};
