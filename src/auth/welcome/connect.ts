import { parseUrl } from '@/auth/parse-url';
import type { PlainThunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import type { ActionError } from '@/common/errors';
import { AppConfig } from '@/config';
import { getPing, setServerVersion } from '@/entities/general/actions';
import { loadServerConfig } from '@/shell/root-actions';
import { handleServerUrlChanged } from '@/shell/session/session';
import { stripTrailingSlashes } from '@/ui/links/urls';

/** The address of a server as requests begin with it: always secure, without a query. */
export function normalizeServerUrl(text: string): string {
  const given = parseUrl(text);
  const url = given?.host && given.protocol !== 'file:' ? given : parseUrl(`https://${stripTrailingSlashes(text)}`);
  if (!url) return text;
  const protocol = url.protocol === 'http:' ? 'https:' : url.protocol;
  return stripTrailingSlashes(`${protocol}//${url.host}${url.pathname}`);
}

/** Passwords go without encryption only to this device itself, or where the app was built to send them so. */
function mayBePlain(plainUrl: string): boolean {
  const host = parseUrl(plainUrl)?.hostname ?? '';
  const isLoopback = host === 'localhost' || host === '[::1]' || /^127(\.\d+){3}$/.test(host);
  return isLoopback || [AppConfig.DefaultServerUrl, AppConfig.JapanServerUrl].some((url) => url === plainUrl);
}

const speakTo =
  (url: string): PlainThunk =>
  (dispatch, getState) => {
    Client4.setUrl(url);
    if (getState().views.selectServer.serverUrl !== url) dispatch(handleServerUrlChanged(url));
  };

/**
 * Looks for the server and loads its configuration, by https first. Answers what went wrong, or nothing.
 * An attempt that is no longer wanted changes nothing more.
 */
export const connectToServer =
  (url: string, isWanted: () => boolean): PlainThunk<Promise<ActionError | undefined>> =>
  async (dispatch) => {
    dispatch(speakTo(url));
    let { error } = await dispatch(getPing());

    const plainUrl = url.replace(/^https:/, 'http:');
    if (error && isWanted() && plainUrl !== url && mayBePlain(plainUrl)) {
      dispatch(speakTo(plainUrl));
      ({ error } = await dispatch(getPing()));
      if (error && isWanted()) dispatch(speakTo(url));
    }
    if (error || !isWanted()) return error;

    const loaded = await dispatch(loadServerConfig());
    if (!loaded.error) void dispatch(setServerVersion(Client4.getServerVersion()));
    return loaded.error;
  };
