import { GeneralTypes } from '@/client/action-types/general';
import { UserTypes } from '@/client/action-types/users';
import { each, keyReducer, type With } from '@/store/reducers/create';
import type { WebsocketState } from '@/store/state';

type Timed = With<{ timestamp: number }>;

/** The times move only when the connection really changes, not with each failed attempt. */
export const websocket = keyReducer<WebsocketState>(
  { connected: false, lastConnectAt: 0, lastDisconnectAt: 0 },
  {
    [GeneralTypes.WEBSOCKET_SUCCESS]: (state, { timestamp }) =>
      state.connected ? state : { ...state, connected: true, lastConnectAt: timestamp },
    ...each<WebsocketState>(
      [GeneralTypes.WEBSOCKET_FAILURE, GeneralTypes.WEBSOCKET_CLOSED],
      (state, { timestamp }: Timed) =>
        state.connected ? { ...state, connected: false, lastDisconnectAt: timestamp } : state,
    ),
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  },
);
