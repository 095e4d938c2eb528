import { Client4 } from '@/client/client4';
import { AppConfig } from '@/config';
import { credentials, plainStore } from '@/platform/storage';
import { AppRuntimeState } from '@/shell/navigation/runtime-state';
import { setCSRFFromCookie } from '@/shell/session/csrf';

const CURRENT_SERVER = '@currentServerUrl';

/** A restored session: who it belongs to and its token. */
export type AppCredentials = { username: string | [deviceToken: string, userId: string]; password: string };

export const getCurrentServerUrl = (): Promise<string | null> => plainStore.getItem(CURRENT_SERVER);

// An earlier version wrote a missing value as this text.
const isFilled = (text: string | undefined): text is string => Boolean(text) && text !== 'undefined';

/**
 * Stored in place of a token that the browser keeps to itself, in a cookie that no script can read. Behind it stands the
 * code that came with the cookie, since the cookie may be somebody else's by the next start.
 */
const IN_COOKIE = 'cookie ';

/** Answers the token, which is empty when the session is a cookie. */
async function openSession(userId: string, url: string, stored: string): Promise<string> {
  const isInCookie = stored.startsWith(IN_COOKIE);
  const token = isInCookie ? '' : stored;
  Client4.setUserId(userId);
  Client4.setUrl(url);
  Client4.setToken(token);
  if (isInCookie) Client4.setCSRF(stored.slice(IN_COOKIE.length));
  else await setCSRFFromCookie(url);
  return token;
}

/** Without a session of their own, people may look around as a shared guest where the app is built so. */
function getGuestCredentials(url: string | null): AppCredentials | null {
  if (!AppConfig.EnableGuestUser) return null;
  Client4.setIncludeCookies(false);
  Client4.setUserId(AppConfig.GuestUserId);
  Client4.setUrl(url || AppConfig.DefaultServerUrl);
  Client4.setToken(AppConfig.GuestToken);
  return { username: AppConfig.GuestUserId, password: AppConfig.GuestToken };
}

async function restore(url: string): Promise<AppCredentials | null> {
  const login = await credentials.get(url);
  if (!login || !isFilled(login.password)) return getGuestCredentials(url);
  const comma = login.username.indexOf(',');
  AppRuntimeState.deviceToken = login.username.slice(0, comma);
  const password = await openSession(login.username.slice(comma + 1).trim(), url, login.password);
  return { ...login, password };
}

/** Earlier versions kept one session in one record, without the server's address as its key. */
async function restoreLegacy(): Promise<AppCredentials | null> {
  const login = await credentials.getGeneric();
  const [deviceToken = '', userId = '', ...moreUser] = login?.username.split(',') ?? [];
  const [token, url, ...morePassword] = login?.password.split(',') ?? [];
  if (moreUser.length || morePassword.length || !isFilled(token) || !isFilled(url)) {
    return getGuestCredentials(AppRuntimeState.currentServerUrl);
  }
  await openSession(userId, url, token);
  await setAppCredentials(deviceToken, userId, token, url);
  return { username: [deviceToken, userId], password: token };
}

/** Whether it is the session that all guests share. */
export const isGuestSession = ({ username, password }: AppCredentials): boolean =>
  (AppConfig.GuestUserId !== '' && username === AppConfig.GuestUserId) ||
  (AppConfig.GuestToken !== '' && password === AppConfig.GuestToken);

/** A browser that crashes soon after the sign-in has stored the session, but not yet whose server it is. */
async function findServerUrl(): Promise<string | null> {
  for (const url of [AppConfig.DefaultServerUrl, AppConfig.JapanServerUrl]) {
    if (!url || !(await credentials.get(url))) continue;
    await plainStore.setItem(CURRENT_SERVER, url);
    return url;
  }
  return null;
}

/** Brings the stored session back into the client. Answers null when there is none or it cannot be read. */
export async function getAppCredentials(): Promise<AppCredentials | null> {
  try {
    const url = (await getCurrentServerUrl()) || (await findServerUrl());
    if (!url) return await restoreLegacy();
    AppRuntimeState.currentServerUrl = url;
    return await restore(url);
  } catch (error) {
    console.warn('The stored session could not be read', error);
    return null;
  }
}

/** The session is safe when the promise resolves. Without a token it is the one of the browser's cookie. */
export async function setAppCredentials(
  deviceToken: string,
  userId: string,
  token: string,
  url: string,
): Promise<void> {
  const password = token || (Client4.csrf && IN_COOKIE + Client4.csrf);
  if (!userId || !password || !url) return;
  AppRuntimeState.deviceToken = deviceToken;
  AppRuntimeState.currentServerUrl = url;
  try {
    const login = credentials.set(url, `${deviceToken}, ${userId}`, password);
    await Promise.all([plainStore.setItem(CURRENT_SERVER, url), login]);
  } catch (error) {
    console.warn('The session could not be stored', error);
  }
}

/** The client forgets the session at once; what is stored is gone when the promise resolves. */
export async function removeAppCredentials(): Promise<void> {
  Client4.setCSRF('');
  Client4.serverVersion = '';
  Client4.setUserId('');
  Client4.setUserRoles('');
  Client4.setToken('');
  Client4.setUrl('');
  try {
    const url = (await getCurrentServerUrl()) || AppConfig.DefaultServerUrl;
    // In this order: a login without its address would be found again.
    await credentials.remove(url);
    await plainStore.removeItem(CURRENT_SERVER);
  } catch (error) {
    console.warn('The stored session could not be removed', error);
  }
}
