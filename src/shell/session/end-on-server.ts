import { Client4 } from '@/client/client4';
import { sendRequest } from '@/shell/live/network';
import { getSessionCode } from '@/shell/session/csrf';

const RETRY_TIME = 3000;

/**
 * Ends the session on the server, also when that can only be reached later: until then whoever uses this browser next could
 * read with the session's cookie. The cookie of somebody who signs in meanwhile takes its place.
 */
export async function endOnServer(): Promise<void> {
  const server = Client4.getUrl();
  const { csrf } = Client4;
  const url = `${Client4.getUsersRoute()}/logout`;
  // With the session as it is now: the sign-out takes it from the client.
  const request = Client4.getOptions({ method: 'post' }, url);
  const isOver = () =>
    sendRequest(url, request).then(
      ({ status }) => status < 500,
      () => false,
    );
  while (!(await isOver())) {
    await new Promise((resolve) => setTimeout(resolve, RETRY_TIME));
    // Somebody has signed in, here or in another page, and the cookie is theirs by now.
    const code = await getSessionCode(server).catch(() => '');
    if (Client4.hasSession() || (code && code !== csrf)) return;
  }
}
