import type { Fn } from '../common';

/** `type` may be a MIME type or an extension. */
export type FileOptions = { path: string; displayName: string; type?: string };
export type OpenDocumentOptions = FileOptions & {
  onClose?: Fn;
  /** Browsers open a tab only right after a press. What this is given opens the document within the next one. */
  onHeldBack: (open: Fn) => void;
};

export interface SharingModule {
  /** Browsers copy only right after a press. A text that is still to come has to be promised then. */
  copyText(text: string | Promise<string>): Promise<void>;
  share(options: { message?: string; url?: string }): Promise<'shared' | 'dismissed'>;
  /** Offers a file of the device to other apps; a browser that cannot do that saves it. */
  shareFile(options: FileOptions): Promise<void>;
  /** Rejects when no viewer can show the file. `onClose` may never come on Android. */
  openDocument(options: OpenDocumentOptions): Promise<void>;
}

export type Shared =
  | { kind: 'copy'; text: string }
  | { kind: 'share'; message?: string; url?: string }
  | { kind: 'file' | 'document'; path: string; displayName: string; type: string };

export interface SharingTesting {
  last(): Shared | null;
}
