import { Line, toSocketUrl } from './socket';
import type { Socket } from './types';

export type * from './types';

type Options = { headers?: { origin?: string } };

// The toolkit's websocket takes headers as a third argument.
const NativeSocket: new (url: string, protocols: string[], options?: Options) => WebSocket = WebSocket;

export function openSocket(url: string, options?: Options): Socket {
  return new Line(() => new NativeSocket(toSocketUrl(url), [], options));
}
