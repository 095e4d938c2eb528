import { Analytics } from '@/client/rest/analytics';
import { ClientError, invalidResponseError, refusedError } from '@/client/rest/client-error';
import { createEtagFetch, parseResponseHeaders } from '@/client/rest/etag-fetch';
import { Routes } from '@/client/rest/routes';
import { isSystemAdmin } from '@/common/roles';
import { os } from '@/platform/device';
import { createFetch, type FetchOptions } from '@/platform/http';

export const HEADER_X_VERSION_ID = 'X-Version-Id';
const HEADER_X_CLUSTER_ID = 'X-Cluster-Id';

export type FormBody = Exclude<FetchOptions['body'], string | undefined>;
export type RestAnswer<T> = { response: Pick<Response, 'ok' | 'status'>; headers: Record<string, string>; data: T };
export type RequestCore = <T>(url: string, options: FetchOptions) => Promise<RestAnswer<T>>;

const TRACKED_EVENTS = new Set([
  'api_posts_create',
  'api_interactive_messages_button_clicked',
  'api_interactive_messages_menu_selected',
  'api_interactive_messages_dialog_submitted',
  'ui_marketplace_download',
  'ui_marketplace_download_update',
  'ui_marketplace_configure',
  'ui_marketplace_opened',
  'ui_marketplace_closed',
  'ui_marketplace_search',
]);

const etagFetch = createEtagFetch(createFetch({ timeout: 5000 }));

/** The connection to the server: where it is, who asks, and how a request is sent and its answer read. */
export class RestCore extends Routes {
  token = '';
  csrf = '';
  includeCookies = true;
  userAgent = '';
  defaultHeaders: Record<string, string> = {};
  bundleId = '';
  appVersion = '';
  pushVersion = '';
  readonly platform: string = os;
  serverVersion = '';
  clusterId = '';
  enableLogging = false;
  userId = '';
  userRoles = '';
  diagnosticId = '';

  getToken = () => this.token;
  setToken = (token: string) => {
    this.token = token;
  };
  /** Whether somebody is signed in. The token can be missing then: some browser sessions are a cookie that no script reads. */
  hasSession = () => this.token !== '' || this.userId !== '';
  setCSRF = (csrf: string | undefined) => {
    this.csrf = csrf ?? '';
  };
  setIncludeCookies = (include: boolean) => {
    this.includeCookies = include;
  };
  setUserAgent = (userAgent: string) => {
    this.userAgent = userAgent;
  };
  setAcceptLanguage = (locale: string) => {
    this.defaultHeaders['Accept-Language'] = locale;
  };
  setBundleId = (bundleId: string) => {
    this.bundleId = bundleId;
  };
  setAppVersion = (version: string) => {
    this.appVersion = version;
  };
  setPushVersion = (version: string) => {
    this.pushVersion = version;
  };
  getServerVersion = () => this.serverVersion;
  setEnableLogging = (enable: boolean) => {
    this.enableLogging = enable;
  };
  setUserId = (userId: string) => {
    this.userId = userId;
  };
  getUserId = () => this.userId;
  setUserRoles = (roles: string) => {
    this.userRoles = roles;
  };
  setDiagnosticId = (id: string) => {
    this.diagnosticId = id;
  };

  /**
   * The options of a request with the app's headers; the caller's headers go over them. With a `url` of another host
   * the session and its cookies are left out.
   */
  getOptions = (options: FetchOptions = {}, url?: string): FetchOptions & { headers: Record<string, string> } => {
    const own = url === undefined || this.isServerUrl(url);
    const headers: Record<string, string> = {
      'X-Requested-With': 'XMLHttpRequest',
      'X-Bundle-Id': this.bundleId,
      'X-App-Version': this.appVersion,
      'X-Push-Version': this.pushVersion,
      'X-Platform': this.platform,
      ...this.defaultHeaders,
    };
    if (own && this.token) headers.Authorization = `BEARER ${this.token}`;
    if (own && this.csrf && options.method && options.method.toLowerCase() !== 'get') {
      headers['X-CSRF-Token'] = this.csrf;
    }
    if (this.userAgent) headers['User-Agent'] = this.userAgent;

    return {
      ...options,
      ...(own && this.includeCookies ? { credentials: 'include' } : {}),
      headers: { ...headers, ...options.headers },
    };
  };

  /** Sends one request and reads its answer. The network set-up of the app puts another core in its place. */
  doFetchWithResponse: RequestCore = async <T>(url: string, options: FetchOptions): Promise<RestAnswer<T>> => {
    const response = await etagFetch(url, this.getOptions(options, url));
    const headers = parseResponseHeaders(response.headers);

    let data: T;
    try {
      data = await response.json();
    } catch {
      throw invalidResponseError(this.url, url);
    }

    if (this.isServerUrl(url)) {
      const version = headers[HEADER_X_VERSION_ID];
      if (version && !headers['Cache-Control']) this.serverVersion = version;
      this.clusterId = headers[HEADER_X_CLUSTER_ID] || this.clusterId;
    }

    if (response.ok) return { response, headers, data };
    throw refusedError(this.url, url, data);
  };

  /** All requests pass here, whichever core is in place. */
  request = async <T>(url: string, options: FetchOptions = {}): Promise<RestAnswer<T>> => {
    // Any form of "." or ".." as a part of a path makes it the path of another route.
    if (/\/(\.|%2e){1,2}(\/|$)/i.test(url.replace(/[?#].*$/s, ''))) {
      throw new ClientError(this.url, { message: 'The address of the request is not valid.', url });
    }
    return this.doFetchWithResponse<T>(url, options);
  };

  /** Only an empty list is ever answered as null: some servers write it so. */
  doFetch = async <T>(url: string, options: FetchOptions = {}): Promise<T> =>
    (await this.request<T | null>(url, options)).data ?? ([] as T);

  // What the operations are written with. `body` becomes JSON unless it is a form.
  get = <T>(url: string) => this.doFetch<T>(url, { method: 'get' });
  post = <T>(url: string, body?: unknown) => this.doFetch<T>(url, withBody('post', body));
  put = <T>(url: string, body?: unknown) => this.doFetch<T>(url, withBody('put', body));
  delete = <T>(url: string) => this.doFetch<T>(url, { method: 'delete' });
  postForm = <T>(url: string, form: FormBody) => this.doFetch<T>(url, { method: 'post', body: form });

  trackEvent = (category: string, event: string, props: Record<string, unknown> = {}): void => {
    if (!TRACKED_EVENTS.has(event)) return;
    Analytics.client?.track({
      event: 'event',
      userId: this.diagnosticId,
      properties: {
        category,
        type: event,
        user_actual_role: isSystemAdmin(this.userRoles) ? 'system_admin, system_user' : 'system_user',
        user_actual_id: this.userId,
        ...props,
      },
      context: Analytics.context ?? { ip: '0.0.0.0' },
      page: { path: '', referrer: '', search: '', title: '', url: '' },
      anonymousId: '0'.repeat(26),
    });
  };
}

function withBody(method: string, body: unknown): FetchOptions {
  return body === undefined ? { method } : { method, body: JSON.stringify(body) };
}
