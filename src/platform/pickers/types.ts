/** Always readable at `path`, with size, name and type filled in. */
export type PickedFile = {
  uri: string;
  path: string;
  fileName: string;
  fileSize: number;
  type: string;
  width?: number;
  height?: number;
};

export type Picked = { didCancel: true } | { error: string } | PickedFile;

export type Media = {
  mediaType: 'photo' | 'video' | 'mixed';
  quality?: number;
  videoQuality?: 'high';
  permissionDenied?: { title: string; text: string; reTryTitle: string; okTitle: string };
  /** Comes back with a file that could not be handed over any more, see `takeLate`. */
  purpose?: string;
};

export type CameraRollPage = {
  edges: { node: { image: PickedFile } }[];
  page_info: { end_cursor?: string; has_next_page: boolean };
};

export type Permission = 'camera' | 'photo' | 'readStorage' | 'writeStorage';
export type Grant = 'granted' | 'denied' | 'blocked' | 'undetermined';

export interface PickersModule {
  openCamera(options: Media): Promise<Picked>;
  openLibrary(options: Media): Promise<Picked>;
  /** What was picked while the phone had ended the app to have room for its camera. It is handed over once. */
  takeLate(): Promise<{ file: PickedFile; purpose: string } | null>;
  /** Rejects ("cancelled") when nothing was chosen. */
  openDocuments(types: string[]): Promise<PickedFile>;
  cameraRoll(options: { first: number; after?: string }): Promise<CameraRollPage>;
  checkPermission(permission: Permission): Promise<Grant>;
  requestPermission(permission: Permission, reason?: string): Promise<Grant>;
}

/** A file as a test gives it: the text, or bytes in base64. */
export type TestFile = { name: string; type: string; text?: string; base64?: string; width?: number; height?: number };

export interface PickersTesting {
  /** Each later pick takes the next one instead of asking. */
  nextFiles(files: TestFile[]): void;
  cameraRoll(files: TestFile[]): Promise<void>;
  grant(permission: Permission, grant: Grant): void;
}

declare global {
  interface PlatformTestHooks {
    pickers?: PickersTesting;
  }
}
