import { GeneralTypes } from '@/client/action-types/general';
import type { PlainThunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { perSession } from '@/common/per-session';
import { getConfig } from '@/entities/general/selectors';
import { doFirstConnect, doReconnect } from '@/shell/live/catch-up';
import { handleEvent } from '@/shell/live/events';
import { toServerEvent } from '@/shell/live/frame';
import { type ConnectOptions, getSocketServer, WebSocketClient } from '@/shell/live/websocket-client';

/** Whether the next connection goes on with a session from which something was missed. */
const next = perSession(() => ({ isResync: false }));

/** Opens the live connection; what it brings goes into the store. */
export const init =
  ({ websocketUrl, ...options }: ConnectOptions & { websocketUrl?: string } = {}): PlainThunk<Promise<void>> =>
  (dispatch, getState) => {
    const server = websocketUrl || getSocketServer(Client4.getUrl(), getConfig(getState()).WebsocketURL);

    WebSocketClient.setFirstConnectCallback(() => {
      const connect = next.current.isResync ? doReconnect : doFirstConnect;
      next.current.isResync = false;
      void dispatch(connect(Date.now()));
    });
    WebSocketClient.setReconnectCallback(() => void dispatch(doReconnect(Date.now())));
    WebSocketClient.setEventCallback((frame) => void dispatch(handleEvent(toServerEvent(frame))));
    WebSocketClient.setCloseCallback((failures) => {
      const timestamp = WebSocketClient.getLastHeardAt();
      dispatch({ type: GeneralTypes.WEBSOCKET_FAILURE, error: failures, data: null, timestamp });
    });

    return WebSocketClient.initialize(Client4.getToken(), {
      connectionUrl: `${server}${Client4.getUrlVersion()}/websocket`,
      ...options,
    });
  };

/** For the caller to dispatch. With `shouldResync` the session goes on with the next connection. */
export function close(shouldResync = false) {
  next.current.isResync = shouldResync;
  WebSocketClient.close(true);
  return { type: GeneralTypes.WEBSOCKET_CLOSED, timestamp: WebSocketClient.getLastHeardAt(), data: null };
}
