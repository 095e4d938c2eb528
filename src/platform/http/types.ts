export type FilePart = { uri: string; name: string; type?: string };

export interface Form {
  append(name: string, value: string | FilePart): void;
  getBoundary(): string;
}

/** `json()` and `text()` may both be called, also after one of them failed. */
export type Answer = Response & {
  /** Header names as the server's people write them: "X-Version-Id", "Cache-Control". */
  headerMap: Record<string, string>;
  /** Every address passed, the requested one first. */
  redirects: string[];
};

export type FetchOptions = {
  method?: string;
  headers?: Record<string, string>;
  body?: string | Form;
  credentials?: 'include' | 'omit';
  timeout?: number;
};

export type Fetch = (url: string, options?: FetchOptions) => Promise<Answer>;

export interface HttpModule {
  /**
   * Tells the module where the session lives; read anew for each request. Without a token it is the browser's cookie, and
   * `csrf` the code that came with it.
   */
  setSession(read: () => { serverUrl: string; token: string; csrf?: string }): void;
  /** The session's headers for an address of the server's own origin, and none for any other. */
  sessionHeaders(url: string): Record<string, string>;
  createFetch(defaults: { timeout: number }): Fetch;
  readonly Form: new () => Form;
  getCookies(url: string): Promise<Record<string, { value: string }>>;
  clearCookies(): Promise<void>;
}
