import type { ComponentType } from 'react';

/** A text of the type "text/plain", or the path of a shared file. */
export type SharedItem = { type: string; value: string };
export type SharedFile = { fullPath: string; filename: string; mimeType: string };

/** What is to be posted. It holds the session's token, so it is neither logged nor kept. */
export type SharePayload = {
  channelId: string;
  currentUserId: string;
  files: SharedFile[];
  token: string;
  url: string;
  value: string;
};

/** The small second root that shows when somebody shares something into the app. */
export interface ShareTargetModule {
  /** Whether this process was started to share something, and the app itself is not to be drawn. */
  readonly isSharing: boolean;
  /** Draws the one that was asked for. What is shared into the running app shows above it and goes away again. */
  registerRoots(App: ComponentType, ShareRoot: ComponentType): void;
  /** What was shared. */
  data(): Promise<SharedItem[]>;
  /** Posts the payload and ends the root; null only ends it. When the post fails it rejects, and the root stays. */
  close(payload: SharePayload | null): Promise<void>;
}

export interface ShareTargetTesting {
  /** What is shared when the root asks next. At load it can be laid down as `items`. */
  items(items: SharedItem[]): void;
  /** How the root has ended, or null while it is open. */
  outcome(): 'posted' | 'cancelled' | null;
}

declare global {
  interface PlatformTestHooks {
    shareTarget?: ShareTargetTesting;
  }
}
