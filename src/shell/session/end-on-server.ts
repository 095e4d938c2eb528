import { Client4 } from '@/client/client4';
import { sendRequest } from '@/shell/live/network';

const RETRY_TIME = 3000;

/**
 * Ends the session on the server, also when that can only be reached later: until then whoever uses this browser next could
 * read with the session's cookie. The cookie of somebody who signs in meanwhile takes its place.
 */
export async function endOnServer(): Promise<void> {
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
    if (Client4.hasSession()) return;
  }
}
