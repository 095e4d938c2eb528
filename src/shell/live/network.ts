import { Client4 } from '@/client/client4';
import { ClientError, invalidResponseError, refusedError } from '@/client/rest/client-error';
import { HEADER_X_VERSION_ID, type RequestCore, type RestAnswer } from '@/client/rest/rest-core';
import { EventEmitter } from '@/common/events';
import { perSession } from '@/common/per-session';
import { AppConfig } from '@/config';
import { userAgent } from '@/platform/device';
import { type Answer, createFetch, type FetchOptions, setSession } from '@/platform/http';
import { type Config, getConfig, onChange } from '@/platform/managedConfig';

const REQUEST_TIMEOUT = 5000;
const VPN_TIMEOUT_SECONDS = 30;
const BAD_CERTIFICATE = 'You need to use a valid client certificate in order to connect to this Corvane server';

let managedConfig: Config = {};
let send = createFetch({ timeout: REQUEST_TIMEOUT });

/** A device behind a VPN may first have to open it, so its requests are given the time that its owner has set. */
export function getTimeout({ useVPN, timeoutVPN = '' }: Config, usual: number): number {
  if (useVPN !== 'true') return usual;
  return (Number.parseInt(timeoutVPN, 10) || VPN_TIMEOUT_SECONDS) * 1000;
}

/** A server that has moved from http to https on the same host is spoken to by https from now on. */
function followUpgrade(url: string, redirects: string[]): void {
  const last = redirects.at(-1);
  if (url.startsWith('https') || redirects.length < 2 || !last) return;
  const asked = new URL(url);
  const answered = new URL(last);
  const serverUrl = Client4.getUrl();
  if (serverUrl === asked.origin && asked.host === answered.host && asked.protocol !== answered.protocol) {
    Client4.setUrl(serverUrl.replace(asked.protocol, answered.protocol));
  }
}

/** What the server tells of itself and of the session with every answer. */
function readServerHeaders(headers: Record<string, string>): void {
  const clusterId = headers['X-Cluster-Id'];
  if (clusterId) Client4.clusterId = clusterId;

  if (headers.Token) Client4.setToken(headers.Token);

  const version = headers[HEADER_X_VERSION_ID];
  // An answer out of a cache may tell of an older server.
  if (version && !('Cache-Control' in headers) && version !== Client4.serverVersion) {
    Client4.serverVersion = version;
    EventEmitter.emit('server_version_changed', version);
  }
}

export async function sendRequest(url: string, options: FetchOptions): Promise<Answer> {
  const request = Client4.getOptions(options, url);
  try {
    return await send(url, {
      timeout: getTimeout(managedConfig, REQUEST_TIMEOUT),
      ...request,
      headers: { ...request.headers, ...AppConfig.CustomRequestHeaders },
    });
  } catch {
    throw invalidResponseError(Client4.getUrl(), url);
  }
}

async function parseBody<T>(answer: Answer, url: string): Promise<T> {
  try {
    return await answer.json();
  } catch {
    const text = await answer.text().catch(() => '');
    if (!text.includes('SSL certificate')) throw invalidResponseError(Client4.getUrl(), url);
    throw new ClientError(Client4.getUrl(), { message: BAD_CERTIFICATE, status_code: 401, url });
  }
}

/**
 * A sign-out ends all requests that are under way. Neither their answers nor their failures reach anybody: whoever waits
 * for them would store a message or a profile after the person has signed out.
 */
const session = perSession(() => ({}));

async function unlessAbandoned<T>(step: Promise<T>, own: object): Promise<T> {
  try {
    const result = await step;
    if (own === session.current) return result;
  } catch (error) {
    if (own === session.current) throw error;
  }
  return new Promise<never>(() => {});
}

const requestCore: RequestCore = async <T>(url: string, options: FetchOptions): Promise<RestAnswer<T>> => {
  const own = session.current;
  const answer = await unlessAbandoned(sendRequest(url, options), own);
  followUpgrade(url, answer.redirects);
  const data = await unlessAbandoned(parseBody<T>(answer, url), own);
  // Another host may not hand out a session.
  if (Client4.isServerUrl(answer.redirects.at(-1) ?? url)) readServerHeaders(answer.headerMap);

  if (!answer.ok) throw refusedError(Client4.getUrl(), url, data);
  return { response: answer, headers: answer.headerMap, data };
};

/** Reads the device's own settings and puts up the connection anew. */
export async function FetchSetup(): Promise<true> {
  try {
    managedConfig = await getConfig();
  } catch {
    // The settings that were read before stay in force.
  }
  Client4.setUserAgent(await userAgent());
  send = createFetch({ timeout: REQUEST_TIMEOUT });
  return true;
}

/** Puts the app's request core into the client; called once, before the first request. */
export function startNetwork(): void {
  onChange((config) => {
    managedConfig = config;
  });
  setSession(() => ({ serverUrl: Client4.getUrl(), token: Client4.getToken(), csrf: Client4.csrf }));
  Client4.doFetchWithResponse = requestCore;
  void FetchSetup();
}
