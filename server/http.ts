import type { IncomingMessage, ServerResponse } from 'node:http';
import type { UserRecord } from '@/client/records';
import { ApiError, badRequest, signedOut } from './errors';
import { eventData, type Outgoing } from './events';
import { isId } from './ids';
import { Input } from './input';
import { type Form, parseForm, type UploadedFile } from './multipart';
import type { Session, World } from './world';

/** An answer that is no JSON: a picture, a file, a page or a redirect. */
export class Reply {
  constructor(
    readonly data: Buffer | string,
    readonly type: string,
    readonly options: {
      status?: number;
      headers?: Record<string, string | string[]>;
      /** The same gzipped, for callers that take it. */
      zipped?: () => Buffer;
    } = {},
  ) {}
}

/** JSON with another status than 200. */
export class Status {
  constructor(
    readonly status: number,
    readonly value: unknown,
  ) {}
}

export const ok = { status: 'OK' };

/** One request as the routes see it. */
export class Call {
  readonly events: Outgoing[] = [];
  /** The token as it was sent, for the services that hand out tokens of their own. */
  authorization = '';
  /** Set only by answers that sign somebody in or out. */
  readonly headers: Record<string, string | string[]> = {};
  readonly body: Input;
  readonly files: UploadedFile[];

  constructor(
    readonly world: World,
    readonly method: string,
    readonly path: string,
    readonly query: URLSearchParams,
    /** The address under which the caller reached the server. */
    readonly address: string,
    readonly session: Session | undefined,
    content: { json?: unknown; form?: Form } = {},
  ) {
    this.body = new Input(content.form?.texts ?? content.json ?? {});
    this.files = content.form?.files ?? [];
  }

  get user(): UserRecord | undefined {
    return this.world.users.get(this.session?.user_id ?? '');
  }

  get me(): UserRecord {
    if (!this.user) throw signedOut();
    return this.user;
  }

  readonly emit = (event: Outgoing): void => {
    // Records are written out now: they may have changed again when the event leaves.
    this.events.push({ ...event, data: eventData(event.data) });
  };

  number(name: string, fallback: number): number {
    const text = this.query.get(name) ?? '';
    if (text === '') return fallback;
    const value = Number(text);
    if (!Number.isFinite(value) || value < 0) throw badRequest(`"${name}" must be a number.`);
    return value;
  }

  get paging() {
    return { page: Math.floor(this.number('page', 0)), perPage: Math.max(1, Math.floor(this.number('per_page', 60))) };
  }

  cut<T>(list: T[]): T[] {
    const { page, perPage } = this.paging;
    return list.slice(page * perPage, (page + 1) * perPage);
  }
}

export type Handler = (call: Call, ...params: string[]) => unknown;
/** Routes by "METHOD /path". A part in braces is an id ("me" stands for the caller), one with a colon any text. */
export type Routes = Record<string, Handler | { open: Handler }>;

/** A route that answers without a session. */
export const open = (handler: Handler) => ({ open: handler });

type Route = { segments: string[]; rank: string; open: boolean; handler: Handler };

export class Router {
  private readonly routes = new Map<string, Route[]>();

  constructor(...tables: Routes[]) {
    for (const [key, value] of tables.flatMap((table) => Object.entries(table))) {
      const [method = '', path = ''] = key.split(' ');
      const segments = path.split('/').slice(1);
      const rank = segments.map((segment) => (/^[{:]/.test(segment) ? '1' : '0')).join('');
      const isOpen = typeof value !== 'function';
      const route = { segments, rank, open: isOpen, handler: isOpen ? value.open : value };
      const slot = `${method} ${segments.length}`;
      const slots = [...(this.routes.get(slot) ?? []), route];
      // Fixed words win over placeholders.
      this.routes.set(
        slot,
        slots.sort((a, b) => a.rank.localeCompare(b.rank)),
      );
    }
  }

  private find(method: string, parts: string[]): Route | undefined {
    return this.routes.get(`${method} ${parts.length}`)?.find(({ segments }) => {
      return segments.every((segment, index) => /^[{:]/.test(segment) || segment === parts[index]);
    });
  }

  has({ method }: Call, path: string): boolean {
    return this.find(method, path.split('/').slice(1)) !== undefined;
  }

  run(call: Call, path: string): unknown {
    const parts = path.split('/').slice(1).map(decodeSegment);
    const route = this.find(call.method, parts);
    if (!route) throw new ApiError(501, 'local.not_built', 'The local server does not offer this.');
    if (!route.open && !call.user) throw signedOut();
    const params = route.segments.flatMap((segment, index) => {
      const part = parts[index] ?? '';
      if (segment.startsWith(':')) return [part];
      if (!segment.startsWith('{')) return [];
      if (part === 'me') return [call.me.id];
      if (!isId(part)) throw badRequest(`"${part}" is not an id.`);
      return [part];
    });
    return route.handler(call, ...params);
  }
}

function decodeSegment(segment: string): string {
  try {
    return decodeURIComponent(segment);
  } catch {
    throw badRequest('The address is not written correctly.');
  }
}

// --- Reading requests and writing answers ---

const JSON_LIMIT = 2 * 1024 * 1024;

/** Reads the whole body. What is over the limit is read and thrown away, so that the caller gets its answer. */
async function readBody(request: IncomingMessage, limit: number): Promise<Buffer> {
  const chunks: Buffer[] = [];
  let size = 0;
  for await (const chunk of request) {
    size += chunk.length;
    if (size <= limit) chunks.push(chunk);
  }
  if (size > limit) throw new ApiError(413, 'local.file_size', 'The file is too large.');
  return Buffer.concat(chunks);
}

export async function readContent(
  request: IncomingMessage,
  fileLimit: number,
): Promise<{ json?: unknown; form?: Form }> {
  const type = request.headers['content-type'] ?? '';
  if (/^multipart\/form-data/i.test(type)) {
    return { form: parseForm(await readBody(request, fileLimit + JSON_LIMIT), type) };
  }
  const text = (await readBody(request, JSON_LIMIT)).toString('utf8');
  if (text === '') return {};
  if (/^application\/x-www-form-urlencoded/i.test(type)) {
    return { form: { texts: Object.fromEntries(new URLSearchParams(text)), files: [] } };
  }
  try {
    return { json: JSON.parse(text) };
  } catch {
    throw badRequest('The request holds no valid JSON.');
  }
}

export function sendJson(response: ServerResponse, status: number, value: unknown): void {
  // Without "Expires" a browser may show an old list; with "Cache-Control" the app would not see a new version.
  response.writeHead(status, { 'Content-Type': 'application/json; charset=utf-8', Expires: '0' });
  response.end(JSON.stringify(value ?? ok));
}

export function sendReply(request: IncomingMessage, response: ServerResponse, reply: Reply): void {
  const { status = 200, headers = {}, zipped } = reply.options;
  const isZipped = zipped && !request.headers.range && /\bgzip\b/.test(String(request.headers['accept-encoding']));
  const data = isZipped ? zipped() : Buffer.from(reply.data);
  const range = status === 200 ? partOf(request.headers.range, data.length) : undefined;
  response.setHeader('Accept-Ranges', 'bytes');
  if (zipped) response.appendHeader('Vary', 'Accept-Encoding');
  if (isZipped) response.setHeader('Content-Encoding', 'gzip');
  for (const [name, value] of Object.entries(headers)) response.setHeader(name, value);
  if (range === 'outside') {
    response.writeHead(416, { 'Content-Range': `bytes */${data.length}` }).end();
    return;
  }
  const [from, to] = range ?? [0, data.length - 1];
  if (range) response.setHeader('Content-Range', `bytes ${from}-${to}/${data.length}`);
  response.writeHead(range ? 206 : status, { 'Content-Type': reply.type, 'Content-Length': to - from + 1 });
  response.end(request.method === 'HEAD' ? undefined : data.subarray(from, to + 1));
}

/** The first and last byte that were asked for. Lists of ranges are answered with the whole file. */
function partOf(header: string | undefined, length: number): [number, number] | 'outside' | undefined {
  const match = /^bytes=(\d*)-(\d*)$/.exec(header ?? '');
  if (!match || (match[1] === '' && match[2] === '')) return undefined;
  const [, first = '', last = ''] = match;
  const from = first === '' ? Math.max(length - Number(last), 0) : Number(first);
  const to = first === '' || last === '' ? length - 1 : Math.min(Number(last), length - 1);
  return from > to ? 'outside' : [from, to];
}

const cookie = (request: IncomingMessage, name: string): string => {
  const pairs = (request.headers.cookie ?? '').split(/;\s*/).map((pair) => pair.split('='));
  return pairs.find(([key]) => key === name)?.[1] ?? '';
};

const bearer = (request: IncomingMessage): string =>
  /^bearer\s+(\S+)$/i.exec(request.headers.authorization ?? '')?.[1] ?? '';

/** A browser sends its cookies with the forms of any page, so they alone change nothing. */
const isForged = (request: IncomingMessage): boolean =>
  request.method !== 'GET' &&
  request.method !== 'HEAD' &&
  request.headers['x-csrf-token'] !== cookie(request, 'CVCSRF');

/** The session's token: from the header, or from the cookie, since image views send no header. */
export function tokenOf(request: IncomingMessage): string {
  if (request.headers.authorization) return bearer(request);
  return isForged(request) ? '' : cookie(request, 'CVAUTHTOKEN');
}
