export type IntlMessage = { id: string; defaultMessage: string; values?: Record<string, string | number> };

/** An error as an action answers it. Screens show `intl` in the person's language and `message` otherwise. */
export type ActionError = Error & {
  intl?: IntlMessage;
  url?: string;
  server_error_id?: string;
  status_code?: number;
};

/** An error that the app words itself. */
export class FormattedError extends Error {
  readonly intl: Required<IntlMessage>;

  constructor(id: string, defaultMessage: string, values: Record<string, string | number> = {}) {
    super(defaultMessage);
    this.name = 'FormattedError';
    this.intl = { id, defaultMessage, values };
  }
}

/** Whatever was thrown, as an error. */
export function toError(thrown: unknown): ActionError {
  if (thrown instanceof Error) return thrown;
  return new Error(typeof thrown === 'string' ? thrown : 'Unknown error');
}

/** These say that the server only had no time. */
const BUSY = [408, 429];

/** The server has answered, and will not answer otherwise when it is asked again. */
export const isRefused = ({ status_code = 0 }: ActionError): boolean =>
  status_code >= 400 && status_code < 500 && !BUSY.includes(status_code);

/** The answer to whoever has no session any more. A refused sign-in has none to lose. */
export const isSessionLost = ({ status_code, url }: ActionError): boolean =>
  status_code === 401 && Boolean(url) && !url?.includes('/login');

export type SerializedError = { name: string; message: string; stack?: string; [member: string]: unknown };

/** A copy without functions and cycles, fit for JSON and for the store. */
function toPlain(value: unknown, parents: readonly object[]): unknown {
  if (typeof value === 'function' || typeof value === 'symbol') return undefined;
  if (typeof value === 'bigint') return String(value);
  if (typeof value !== 'object' || value === null) return value;
  if (parents.includes(value)) return undefined;
  const path = [...parents, value];
  if (Array.isArray(value)) return value.map((item) => toPlain(item, path) ?? null);
  if (value instanceof Date) return value.toJSON();
  return Object.fromEntries(
    Object.entries(value)
      .map(([key, member]) => [key, toPlain(member, path)])
      .filter(([, member]) => member !== undefined),
  );
}

export function serializeError(thrown: unknown): SerializedError {
  const error = toError(thrown);
  const own = toPlain(error, []);
  return {
    ...(typeof own === 'object' ? own : {}),
    name: error.name,
    message: error.message,
    ...(error.stack ? { stack: error.stack } : {}),
  };
}
