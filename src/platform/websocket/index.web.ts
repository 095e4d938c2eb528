import { exposeTesting } from '../common';
import { Line, toSocketUrl } from './socket';
import type { Socket, WebsocketTesting } from './types';

export type * from './types';

const lines = new Set<Line>();

/** A browser sets the headers of a websocket itself. */
export function openSocket(url: string, _options?: { headers?: { origin?: string } }): Socket {
  const line = new Line(
    () => new WebSocket(toSocketUrl(url)),
    (ended) => lines.delete(ended),
  );
  lines.add(line);
  return line;
}

export const testing: WebsocketTesting = exposeTesting('websocket', {
  drop() {
    for (const line of [...lines]) line.cut();
  },
});
