/*
 * Runs the local HTTP server with its websocket, on top of one seeded world held in memory. A
 * request passes from `handle` to `answer`, which reads the content, asks the rules for a fault or
 * a delay, lets `run` find the route and sends the result; the events of the call go out through
 * the hub. Paths under `/__test/` leave this way early and skip the rules. `reset` puts a new
 * world in place while the server keeps listening, so code that waits must remember which world it
 * began with.
 */
import http, { type IncomingMessage, type ServerResponse } from 'node:http';
import { setTimeout as wait } from 'node:timers/promises';
import type { Dict } from '@/client/records';
import { type Fault, Rules } from './controls';
import { ApiError, badRequest, notFound } from './errors';
import { Call, Reply, type Router, readContent, Status, sendJson, sendReply, tokenOf } from './http';
import { apiRoutes, siteRoutes } from './routes/all';
import { controlRoutes } from './routes/controls';
import { seedWorld } from './seed/seed';
import { webPage } from './services/web';
import { Hub } from './socket';
import type { Session, World } from './world';

type ServerOptions = { port: number; web?: string; host?: string; test?: boolean };

/** Events follow this long after the answer: one that overtakes its answer would confuse the app's counts. */
const EVENT_DELAY = 30;
/**
 * Browsers hide these headers from scripts of another origin unless they are listed.
 */
const EXPOSED = 'Token, X-Version-Id, X-Cluster-Id, Content-Disposition';

export class LocalServer {
  /**
   * Takes a function and not the world itself, because `reset` replaces the world and the hub
   * would otherwise hold on to the old one.
   */
  readonly hub = new Hub(() => this.world);
  readonly rules = new Rules();
  /** Changes that a test has made to the app's own configuration. */
  appConfig: Dict<unknown> = {};
  world: World;
  private readonly server: http.Server;
  private readonly controls: Router | undefined;

  /**
   * Private, since the address must be known before the world is seeded, and with port 0 it is
   * known only once the server listens. `start` keeps to that order.
   */
  private constructor(
    readonly options: ServerOptions,
    server: http.Server,
    readonly address: string,
  ) {
    this.server = server;
    this.world = seedWorld(address);
    this.controls = options.test ? controlRoutes(this) : undefined;
    server.on('request', (request, response) => void this.handle(request, response));
    server.on('upgrade', (request, stream, head) => {
      // A stream error without a listener would bring down the whole process.
      stream.on('error', () => stream.destroy());
      if (request.url?.split('?')[0] === '/api/v4/websocket') this.hub.upgrade(request, stream, head);
      else stream.destroy();
    });
  }

  static async start(options: ServerOptions): Promise<LocalServer> {
    // Connections are kept longer than any caller pauses, or its next request could meet a closing one.
    const server = http.createServer({ keepAliveTimeout: 60_000 });
    await new Promise<void>((resolve, reject) => {
      server.once('error', reject);
      server.listen(options.port, options.host ?? '127.0.0.1', resolve);
    });
    const listening = server.address();
    // Read back from the server, because port 0 lets the system choose a free one.
    const port = typeof listening === 'object' ? listening?.port : options.port;
    const everywhere = ['0.0.0.0', '::'].includes(options.host ?? '0.0.0.0');
    return new LocalServer(options, server, `http://${everywhere ? 'localhost' : options.host}:${port}`);
  }

  async close(): Promise<void> {
    this.hub.reset();
    // `close` calls back only when every connection has ended, so the open ones are cut first.
    // Upgraded sockets are not among them.
    this.server.closeAllConnections();
    await new Promise((resolve) => this.server.close(resolve));
  }

  reset(now?: number): void {
    this.hub.reset();
    this.rules.clear();
    this.appConfig = {};
    this.world = seedWorld(this.address, now);
  }

  private async handle(request: IncomingMessage, response: ServerResponse): Promise<void> {
    try {
      // Comes before anything that can fail, so that refusals carry these headers too and a
      // browser lets the app read them.
      this.setHeaders(request, response);
      if (request.method === 'OPTIONS') response.writeHead(204).end();
      else await this.answer(request, response);
    } catch (error) {
      // Once the headers are out the status can no longer change, so a broken connection is the
      // only sign of failure left.
      if (response.headersSent) response.destroy();
      else sendError(response, error);
    }
  }

  private setHeaders(request: IncomingMessage, response: ServerResponse): void {
    response.setHeader('X-Version-Id', this.world.version);
    response.setHeader('X-Cluster-Id', 'local');
    const { origin } = request.headers;
    // The same server under its second name plays another region; nobody else may read its answers.
    const { port } = new URL(this.address);
    if (origin !== `http://localhost:${port}` && origin !== `http://127.0.0.1:${port}`) return;
    // Names the one origin, because browsers refuse `*` for requests with credentials.
    response.setHeader('Access-Control-Allow-Origin', origin);
    response.setHeader('Access-Control-Allow-Credentials', 'true');
    response.setHeader('Access-Control-Allow-Methods', 'GET, POST, PUT, DELETE');
    response.setHeader('Access-Control-Allow-Headers', request.headers['access-control-request-headers'] ?? '*');
    response.setHeader('Access-Control-Expose-Headers', EXPOSED);
    response.setHeader('Vary', 'Origin');
  }

  private async answer(request: IncomingMessage, response: ServerResponse): Promise<void> {
    // Splits at the first question mark only: `/a?b=1?c` gives `/a` and `b=1?c`.
    const [path = '/', search = ''] = (request.url ?? '/').split(/\?(.*)/s);
    const method = request.method === 'HEAD' ? 'GET' : (request.method ?? 'GET');
    const world = this.world;
    const content = method === 'GET' ? {} : await readContent(request, Number(world.config.MaxFileSize));
    const reached = `http://${request.headers.host}`;
    const address = URL.canParse(reached) ? new URL(reached).origin : this.address;
    const start = (route: string, session: Session | undefined) =>
      new Call(world, method, route, new URLSearchParams(search), address, session, content);
    if (path.startsWith('/__test/')) return this.answerTest(request, response, path, start);

    const { fault, delay } = this.rules.take(method, path);
    // An early fault answers before the call has run, so the call changes nothing. A late one lets
    // it run and loses only the answer.
    if (fault && !fault.late) return fail(response, fault);
    const call = start(path, world.liveSession(tokenOf(request)));
    call.authorization = tokenOf(request);
    let result = await this.run(call);
    const deliver = () => {
      // A reset in between has made another world, in which these events never happened.
      if (this.world === world) this.hub.deliver(call.events);
    };
    // With a delay the events go out first and the answer follows, so the result is copied before
    // the wait. Without one, the events wait until the response has closed.
    if (delay !== undefined) {
      result = asOfNow(result);
      deliver();
      await wait(delay);
    } else if (call.events.length > 0) {
      response.once('close', () => setTimeout(deliver, EVENT_DELAY));
    }
    if (fault) return fail(response, fault);
    for (const [name, value] of Object.entries(call.headers)) response.setHeader(name, value);
    this.send(request, response, result);
  }

  /** The controls, and calls that a test makes in somebody's name. */
  private async answerTest(
    request: IncomingMessage,
    response: ServerResponse,
    path: string,
    start: (route: string, session: Session | undefined) => Call,
  ): Promise<void> {
    if (!this.controls) {
      throw new ApiError(501, 'local.not_built', 'The test controls need the option --test.');
    }
    // `/__test/as/ben/api/v4/users` gives the name `ben` and the route `/api/v4/users`. A path
    // that does not match leaves both undefined and goes to the controls.
    const [, name, route] = /^\/__test\/as\/([^/]+)(\/.*)$/.exec(path) ?? [];
    if (name === undefined || route === undefined) {
      const call = start(path, undefined);
      sendJson(response, 200, await this.controls.run(call, path));
      this.hub.deliver(call.events);
      return;
    }
    const user = this.world.userNamed(decodeURIComponent(name));
    if (!user) throw notFound('There is no such user.');
    // Takes the first session the user already has, and starts a new one only if there is none.
    const session = [...this.world.sessions.values()].find(({ user_id }) => user_id === user.id);
    const call = start(route, session ?? this.world.startSession(user.id, ''));
    const result = await this.run(call);
    // The test goes on as soon as it has the answer, so all events are out by then.
    this.hub.deliver(call.events);
    this.send(request, response, result);
  }

  /** Gives refusals as answers, since a delay or a late failure may still follow. */
  private async run(call: Call): Promise<unknown> {
    try {
      const { path } = call;
      // `/api/v4/users` becomes `/users`. The prefix goes only when a slash follows, so `/api/v4x`
      // stays whole.
      if (path.startsWith('/api/')) return await apiRoutes.run(call, path.replace(/^\/api\/v4(?=\/)/, ''));
      // Paths under `/plugins/` and `/gifs/` go to the site routes even if none matches, so they
      // never end in the web page.
      if (/^\/(plugins|gifs)\//.test(path) || siteRoutes.has(call, path)) return await siteRoutes.run(call, path);
      if (call.method !== 'GET') throw notFound();
      return webPage(this, call);
    } catch (error) {
      return error;
    }
  }

  private send(request: IncomingMessage, response: ServerResponse, result: unknown): void {
    if (result instanceof Reply) sendReply(request, response, result);
    else if (result instanceof Status) sendJson(response, result.status, result.value);
    else if (result instanceof Error) sendError(response, result);
    else sendJson(response, 200, result);
  }
}

/** An answer that waits tells nothing of what changes meanwhile. */
function asOfNow(result: unknown): unknown {
  // These three pass uncopied, because a clone would lose its class, and `send` decides by class.
  const isMade = result instanceof Reply || result instanceof Status || result instanceof Error;
  return isMade ? result : structuredClone(result);
}

function sendError(response: ServerResponse, error: unknown): void {
  let refusal = error instanceof ApiError ? error : undefined;
  // Thrown for instance by `decodeURIComponent` when a test path holds a broken escape such as
  // `%zz`. It counts as the caller's mistake and is not logged.
  if (error instanceof URIError) refusal = badRequest('The address is not written correctly.');
  if (!refusal) {
    console.error(error);
    refusal = new ApiError(500, 'local.internal', 'Something went wrong on the local server.');
  }
  sendJson(response, refusal.status, refusal);
}

function fail(response: ServerResponse, { status, id, message, kind }: Fault): void {
  // Ends the connection without a status, which the caller sees as a network failure and not as an
  // answer.
  if (kind === 'cut') response.destroy();
  else if (kind === 'html') response.writeHead(status, { 'Content-Type': 'text/html' }).end(`<h1>${status}</h1>`);
  else if (kind === 'empty') response.writeHead(status).end();
  else sendJson(response, status, new ApiError(status, id, message));
}
