import type { Fn, Off } from '../common';
import type { Answer, Form } from '../http/types';

/** A cancelled transfer rejects with `cancelled` true; `cancel` resolves when it has stopped. */
export type Transfer<T> = {
  promise: Promise<T>;
  /** `total` is 0 when unknown. */
  onProgress(listener: (done: number, total: number) => void): Off;
  cancel(): Promise<void>;
};

export type Entry = { path: string; size: string; type: 'directory' | 'file' };
export type Downloaded = { path: string; isText: boolean; headerMap: Record<string, string> };
export type DownloadOptions = { url: string; path: string; headers?: Record<string, string>; timeout?: number };
export type UploadOptions = {
  url: string;
  method: string;
  headers: Record<string, string>;
  form: Form;
  timeout?: number;
};
/** `from` is a kept file or an address on the web. */
export type SaveOptions = {
  from: string;
  name: string;
  mimeType?: string;
  title?: string;
  description?: string;
  /** Safari opens a tab only right after a press. What this is given opens the picture within the next one. */
  onHeldBack?: (open: Fn) => void;
};

/** Takes bare paths, "file:/…" and "file://…" alike; refuses paths outside the app's folders. */
export interface FilesModule {
  readonly cacheDir: string;
  exists(path: string): Promise<boolean>;
  isDirectory(path: string): Promise<boolean>;
  mkdir(path: string): Promise<void>;
  stat(path: string): Promise<{ size: number; filename: string } | null>;
  list(path: string): Promise<Entry[]>;
  remove(path: string): Promise<void>;
  move(from: string, to: string): Promise<void>;
  readText(path: string): Promise<string>;
  /** A file beside this one that has the same name with another extension. */
  findOtherExtension(path: string): Promise<string | null>;
  /** A name that comes from outside, made fit to be one part of a path. */
  safeFileName(name: string): string;
  /** Removes the app's own copies of picked files that are of no use any more. */
  removePicked(isUnused: (uri: string, pickedAt: number) => boolean): Promise<void>;
  /** What a picture, a video and an upload can read. */
  toViewUrl(uri: string): Promise<string>;
  download(options: DownloadOptions): Transfer<Downloaded>;
  upload(options: UploadOptions): Transfer<Answer>;
  /** Ends all transfers, as for a person who signs out. */
  cancelTransfers(): Promise<void>;
  /** Answers the path or address under which the person finds the file. */
  saveToDownloads(options: SaveOptions): Promise<string>;
}
