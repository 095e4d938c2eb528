import type { Fn } from '../common';
import type { Socket } from './types';

/** One line to the server over the system's own websocket. Opening never throws: it fails like any lost line. */
export class Line implements Socket {
  onopen: Fn | null = null;
  onclose: Fn | null = null;
  onerror: ((error: unknown) => void) | null = null;
  onmessage: ((event: { data: string }) => void) | null = null;
  private inner: WebSocket | null = null;
  private closed = false;

  constructor(
    open: () => WebSocket,
    private readonly onEnd: (line: Line) => void = () => {},
  ) {
    try {
      const inner = open();
      this.inner = inner;
      inner.onopen = () => {
        if (!this.closed) this.onopen?.();
      };
      inner.onmessage = ({ data }) => {
        if (!this.closed && typeof data === 'string') this.onmessage?.({ data });
      };
      inner.onerror = (error) => {
        if (!this.closed) this.onerror?.(error);
      };
      inner.onclose = () => this.end();
    } catch (error) {
      // The caller sets its handlers after this call.
      Promise.resolve().then(() => {
        if (!this.closed) this.onerror?.(error);
        this.end();
      });
    }
  }

  get readyState(): 0 | 1 | 2 | 3 {
    if (this.closed) return 3;
    switch (this.inner?.readyState) {
      case 1:
        return 1;
      case 2:
        return 2;
      case 3:
        return 3;
      default:
        return 0;
    }
  }

  send(text: string): void {
    if (this.readyState === 1) this.inner?.send(text);
  }

  close(): void {
    this.inner?.close();
  }

  /** Ends the line at once, as a lost network does. */
  cut(): void {
    this.inner?.close();
    this.end();
  }

  private end(): void {
    if (this.closed) return;
    this.closed = true;
    this.onEnd(this);
    this.onclose?.();
  }
}

export function toSocketUrl(url: string): string {
  return url.replace(/^http/i, 'ws');
}
