import type { Fn } from '../common';

export type Socket = {
  readonly readyState: 0 | 1 | 2 | 3;
  send(text: string): void;
  close(): void;
  onopen: Fn | null;
  onclose: Fn | null;
  onerror: ((error: unknown) => void) | null;
  onmessage: ((event: { data: string }) => void) | null;
};

export interface WebsocketModule {
  /** Takes http, https, ws and wss addresses. */
  openSocket(url: string, options?: { headers?: { origin?: string } }): Socket;
}

export interface WebsocketTesting {
  /** Cuts the open lines, as a lost network does. */
  drop(): void;
}
