import http from 'node:http';
import { WebSocket as Line } from 'ws';
import { phone } from './phone';

type Headers = Record<string, string>;

export const cookieHeader = (): string => [...phone.cookies].map((pair) => pair.join('=')).join('; ');

function keepCookies(lines: string[] = []): void {
  for (const line of lines) {
    const [, name = '', value] = /^([^=]*)=([^;]*)/.exec(line) ?? [];
    if (value) phone.cookies.set(name, value);
    else phone.cookies.delete(name);
  }
}

const lines = new Set<{ destroy(): void }>();

/** One request over the phone's network, with the cookies that all parts of the app share. */
export function send(
  url: string,
  method: string,
  headers: Headers,
  body: Uint8Array | null,
  answer: (message: http.IncomingMessage) => void,
): http.ClientRequest {
  const request = http.request(url, { method, headers: { ...headers, Cookie: cookieHeader() } }, (message) => {
    keepCookies(message.headers['set-cookie']);
    answer(message);
  });
  lines.add(request);
  request.once('close', () => lines.delete(request));
  phone.atEnd(() =>
    request
      .removeAllListeners()
      .on('error', () => {})
      .destroy(),
  );
  if (!phone.isOnline) request.destroy(new Error('Unable to resolve host'));
  return request.end(body ?? undefined);
}

export function openLine(url: string, protocols: string[], headers: Headers): Line {
  const socket = new Line(url, protocols, { headers: { ...headers, Cookie: cookieHeader() } });
  const line = { destroy: () => socket.terminate() };
  lines.add(line);
  socket.once('close', () => lines.delete(line));
  phone.atEnd(() =>
    socket
      .removeAllListeners()
      .on('error', () => {})
      .terminate(),
  );
  if (!phone.isOnline) socket.terminate();
  return socket;
}

/** Flight mode: what is open breaks off, and nothing new gets through. */
export function setOnline(isOnline: boolean): void {
  phone.isOnline = isOnline;
  if (!isOnline) for (const line of [...lines]) line.destroy();
}
