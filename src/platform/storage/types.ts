/** Several pages of a browser share their stores. One of them writes: the one that the person is using. */
export type Turns = {
  isMine(): boolean;
  /** Resolves when this page may write. */
  take(): Promise<void>;
  /**
   * From now on the turn comes whenever the person comes to this page. `begin` takes in what others have written, before
   * anything is written here; `end` writes what is left.
   */
  follow(listener: { begin(): Promise<void>; end(): Promise<void> }): void;
};

export type SecureStore = {
  getMap(key: string): Promise<object | null>;
  /**
   * Takes plain records and lists. Only members that are no longer the same objects are written. Once `isWanted` says no,
   * it rejects with an error that is `cancelled`, and what was stored before stays.
   */
  setMap(key: string, value: object, isWanted?: () => boolean): Promise<void>;
  removeItem(key: string): Promise<void>;
  /** Missing where nobody else can write. */
  turns?: Turns;
};

export type PlainStore = {
  getItem(key: string): Promise<string | null>;
  setItem(key: string, text: string): Promise<void>;
  removeItem(key: string): Promise<void>;
  getAllKeys(): Promise<string[]>;
  multiGet(keys: string[]): Promise<[string, string | null][]>;
  multiRemove(keys: string[]): Promise<void>;
  clear(): Promise<void>;
};

export type Login = { username: string; password: string };

export type Credentials = {
  get(server: string): Promise<Login | null>;
  set(server: string, username: string, password: string): Promise<void>;
  remove(server: string): Promise<void>;
  /** The one record of older versions, which knew a single server. */
  getGeneric(): Promise<Login | null>;
};

export interface StorageModule {
  openSecureStore(instanceId?: string): Promise<SecureStore>;
  readonly plainStore: PlainStore;
  readonly credentials: Credentials;
}
