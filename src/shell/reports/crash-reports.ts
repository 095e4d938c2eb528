/*
 * Passes errors, messages and thrown non-errors on to the crash library. Reports that come with a
 * store go through capture, which checks the app's switch, the server's setting and the signed-in
 * user, then sets user, extra context and tags before it sends. captureJSException chooses the
 * path: real errors are sent as exceptions, other thrown objects become breadcrumbs. Every call
 * into the library runs inside guard, so a failure there ends as a console warning.
 */
import { Client4 } from '@/client/client4';
import { cleanUrlForLogging as cleanUrl } from '@/client/rest/client-error';
import type { AppStore } from '@/common/store-holder';
import { AppConfig } from '@/config';
import { getCurrentUser, getMyCurrentChannelMembership } from '@/entities/base';
import { getCurrentChannel } from '@/entities/channels/selectors';
import { getConfig } from '@/entities/general/selectors';
import { getCurrentTeam, getCurrentTeamMembership } from '@/entities/teams/selectors';
import { isAndroid } from '@/platform/device';
import { crash } from '@/platform/reports';
import type { StoreState } from '@/store/state';

/** The route of a request without anything that names a person, a channel or a message. */
export const cleanUrlForLogging = (url: string): string => cleanUrl(Client4.getUrl(), url);

export const LOGGER_JAVASCRIPT = 'javascript';
export const LOGGER_NATIVE = 'native';
export const LOGGER_EXTENSION = 'extension';
export const BREADCRUMB_UNCAUGHT_APP_ERROR = 'uncaught-app-error';
export const BREADCRUMB_UNCAUGHT_NON_ERROR = 'uncaught-non-error';

/** A report about an error must never become an error itself. */
function guard(report: () => void): void {
  // Only what is thrown while report runs is caught here, so the callbacks passed in do their work
  // synchronously.
  try {
    report();
  } catch (error) {
    console.warn('An error could not be reported', error);
  }
}

export function initializeSentry(): void {
  if (!AppConfig.SentryEnabled) return;
  // Each platform has its own key, and an empty one leaves the library unstarted.
  const dsn = isAndroid ? AppConfig.SentryDsnAndroid : AppConfig.SentryDsnIos;
  if (dsn) guard(() => crash.start(dsn, AppConfig.SentryOptions));
}

/**
 * Copies the named keys and nothing else, so a field added to a record later stays out of the
 * reports until it is named here.
 */
const pick = <T extends object, K extends keyof T>(record: T, ...keys: K[]) =>
  Object.fromEntries(keys.map((key) => [key, record[key]]));

function getExtraContext(state: StoreState): object {
  const team = getCurrentTeam(state);
  const teamMember = getCurrentTeamMembership(state);
  const channel = getCurrentChannel(state);
  const channelMember = getMyCurrentChannelMembership(state);
  // Spreading an undefined value adds nothing, so without a current team or channel its entry is
  // absent and the report still goes out.
  return {
    ...(team && { currentTeam: pick(team, 'id') }),
    ...(teamMember && { currentTeamMember: pick(teamMember, 'roles') }),
    ...(channel && { currentChannel: pick(channel, 'id', 'type') }),
    ...(channelMember && { currentChannelMember: pick(channelMember, 'roles') }),
    config: pick(getConfig(state), 'BuildDate', 'BuildHash', 'BuildNumber'),
  };
}

/** Reports leave the device only while somebody is signed in to a server that wants them, and never name that person. */
function capture(store: AppStore, send: () => void): void {
  guard(() => {
    if (!AppConfig.SentryEnabled) return;
    const state = store.getState();
    const { EnableDiagnostics, BuildHash, BuildNumber } = getConfig(state);
    // A missing or empty setting lets the report through; 'false', or anything else but 'true',
    // stops it.
    if (EnableDiagnostics && EnableDiagnostics !== 'true') return;
    const user = getCurrentUser(state);
    // Before sign-in and after sign-out there is no current user, and the report is dropped.
    if (!user) return;
    // User, extra and tags have to be set before send() so that the report goes out with the
    // present values, not those of an earlier one. The name fields are blank on purpose; only the
    // id, locale and roles are passed.
    crash.setUser({ userID: user.id, email: '', username: '', extra: pick(user, 'locale', 'roles') });
    crash.setExtra(getExtraContext(state));
    crash.setTags({ serverBuildHash: BuildHash, serverBuildNumber: BuildNumber });
    send();
  });
}

export function captureException(error: unknown, logger: string, store: AppStore): void {
  if (error && logger) capture(store, () => crash.captureException(error, { logger }));
}

export function captureMessage(message: string, logger: string, store: AppStore): void {
  if (message && logger) capture(store, () => crash.captureMessage(message, { logger }));
}

/**
 * Without a store neither the server's setting nor the user can be read, so only the app's own
 * switch is checked and no user or context is set.
 */
export function captureExceptionWithoutState(error: unknown, logger: string): void {
  if (AppConfig.SentryEnabled && error && logger) guard(() => crash.captureException(error, { logger }));
}

/**
 * Anything can be thrown, so the fields are unknown and have to be tested or converted before use.
 */
type ThrownRecord = {
  message?: unknown;
  intl?: { defaultMessage?: string };
  server_error_id?: unknown;
  status_code?: unknown;
  url?: unknown;
};

/** What is thrown without being an error has no trace; it is kept beside the next report. */
export function captureNonErrorAsBreadcrumb(value: unknown, isFatal: boolean): void {
  // Thrown strings, numbers, undefined and null have no fields to read and leave no breadcrumb.
  if (typeof value !== 'object' || value === null) return;
  const { message, intl, server_error_id, status_code, url }: ThrownRecord = value;
  const isRequest = typeof url === 'string' && /^https?:\/\/[^/]+\//i.test(url);
  // The breadcrumb is built inside guard because String() itself can throw, for instance on an
  // object without a prototype.
  guard(() =>
    crash.addBreadcrumb({
      category: server_error_id ? BREADCRUMB_UNCAUGHT_APP_ERROR : BREADCRUMB_UNCAUGHT_NON_ERROR,
      level: 'warn',
      message: String(message || intl?.defaultMessage || 'no message provided'),
      data: {
        isFatal: String(isFatal),
        ...(server_error_id ? { server_error_id } : {}),
        ...(status_code ? { status_code } : {}),
        // The address can hold an invitation or a person's id.
        ...(isRequest ? { url: cleanUrlForLogging(url) } : {}),
      },
    }),
  );
}

export function captureJSException(error: unknown, isFatal: boolean, store: AppStore): void {
  if (error instanceof Error) captureException(error, LOGGER_JAVASCRIPT, store);
  else captureNonErrorAsBreadcrumb(error, isFatal);
}
