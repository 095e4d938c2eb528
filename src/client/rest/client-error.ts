import type { IntlMessage } from '@/common/errors';

/** The words of the server's routes. Everything else in a path may name a person, a team or a secret. */
const ROUTE_WORDS = new Set(
  `api v4 users teams scheme name members channels posts reactions commands files preferences hooks incoming outgoing
  oauth apps emoji brand image data_retention jobs plugins roles system timezones schemes redirect_location patch mfa
  password reset send active verify terms_of_service login logout ids usernames me username email default sessions
  revoke all audits device status search switch authorized authorize deauthorize tokens disable enable exists unread
  invite batch stats import schemeRoles direct group convert view search_autocomplete thread info flagged pinned pin
  unpin opengraph actions thumbnail preview link delete logs ping config client websocket webrtc token regen_token
  autocomplete execute regen_secret policy type cancel reload environment s3_test file caches invalidate database
  recycle compliance reports cluster ldap test sync saml certificate public private idp elasticsearch purge_indexes
  analytics old webapp fake`.split(/\s+/),
);

/** A URL without its base, fit for logs: only the words of the server's routes are left readable. */
export function cleanUrlForLogging(baseUrl: string, url: string): string {
  const [path = '', ...query] = url.slice(baseUrl.length).split('?');
  const cleaned = path
    .split('/')
    .map((part) => (part === '' || ROUTE_WORDS.has(part) ? part : '<filtered>'))
    .join('/');
  return query.length > 0 ? `${cleaned}?<filtered>` : cleaned;
}

export type ClientErrorData = {
  message: string;
  url: string;
  intl?: IntlMessage;
  server_error_id?: string;
  status_code?: number;
};

/** A request that failed, or that the client refused to send. */
export class ClientError extends Error {
  readonly url: string;
  /** The message in the catalogue; absent when the server worded it. */
  readonly intl: IntlMessage | undefined;
  readonly server_error_id: string | undefined;
  readonly status_code: number | undefined;

  constructor(baseUrl: string, data: ClientErrorData) {
    // The stack begins with this title, so it says where a request went but not whom it was about.
    super(`${data.message}: ${cleanUrlForLogging(baseUrl, data.url)}`);
    // An ordinary member, so that copies of the error keep it.
    Object.defineProperty(this, 'message', {
      value: data.message,
      enumerable: true,
      writable: true,
      configurable: true,
    });
    this.name = 'ClientError';
    this.url = data.url;
    this.intl = data.intl;
    this.server_error_id = data.server_error_id;
    this.status_code = data.status_code;
  }
}

const INVALID_RESPONSE = 'Received invalid response from the server.';

/** No answer, or one that is not JSON. */
export function invalidResponseError(baseUrl: string, url: string): ClientError {
  return new ClientError(baseUrl, {
    message: INVALID_RESPONSE,
    intl: { id: 'mobile.request.invalid_response', defaultMessage: INVALID_RESPONSE },
    url,
  });
}

const textOf = (value: unknown): string | undefined => (typeof value === 'string' ? value : undefined);

/** An answer with an error status; `body` is its JSON, which should hold `message`, `id` and `status_code`. */
export function refusedError(baseUrl: string, url: string, body: unknown): ClientError {
  const members: Record<string, unknown> = typeof body === 'object' && body !== null ? { ...body } : {};
  return new ClientError(baseUrl, {
    message: textOf(members.message) ?? '',
    server_error_id: textOf(members.id),
    status_code: typeof members.status_code === 'number' ? members.status_code : undefined,
    url,
  });
}
