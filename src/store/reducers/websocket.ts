import { keyReducer } from '@/store/reducers/create';
import type { WebsocketState } from '@/store/state';

export const websocket = keyReducer<WebsocketState>({ connected: false, lastConnectAt: 0, lastDisconnectAt: 0 }, {});
