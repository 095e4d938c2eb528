import { spawn } from 'node:child_process';
import path from 'node:path';
import type { Dict } from '@/client/records';
import type { SeedKind } from './ids';

type Method = 'GET' | 'POST' | 'PUT' | 'DELETE';
/** Paths are written as the app's client builds them below /api/v4; "{s}" in front means the server itself. */
type Rule = { method: Method; path: string; times?: number };
type Fault = Rule & {
  status?: number;
  id?: string;
  message?: string;
  kind?: 'json' | 'html' | 'empty' | 'cut';
  /** The call takes its effect and only its answer fails. */
  late?: boolean;
};
type TestMail = { to: string; kind: string; code: string; subject: string; at: number };
type Audience = { user: string } | { channel: string } | { team: string } | 'all';

/** What a test does to the local server from outside of the app. */
export class TestServer {
  constructor(readonly url: string) {}

  private async call<T>(method: Method, pathname: string, body?: unknown): Promise<T> {
    const response = await fetch(this.url + pathname, {
      method,
      headers: { 'Content-Type': 'application/json' },
      body: body === undefined ? undefined : JSON.stringify(body),
    });
    const answer = await response.json();
    if (!response.ok) throw new Error(`${method} ${pathname}: ${answer.message}`);
    return answer;
  }

  /** Starts over with the seed. With `now` the server's clock starts there. */
  reset = (now?: number) => this.call('POST', '/__test/reset', { now });
  fail = (fault: Fault) => this.call('POST', '/__test/fail', fault);
  /** The call takes its effect at once, only its answer waits. */
  delay = (rule: Rule & { ms: number }) => this.call('POST', '/__test/delay', rule);
  fill = (counts: { users?: number; channels?: number; posts?: number; in?: string }) =>
    this.call('POST', '/__test/fill', counts);
  /** Closes a user's sockets; "refuse" keeps new ones away until "accept". */
  socket = (user: string, action: 'drop' | 'refuse' | 'accept') =>
    this.call('POST', '/__test/socket', { user, do: action });
  event = (to: Audience, event: string, data: Dict<unknown> = {}, broadcast: Dict<string> = {}) =>
    this.call('POST', '/__test/event', { to, event, data, broadcast });
  /** Runs a call of the API as that user. Its events are out when the answer is there. */
  as = <T>(username: string, method: Method, route: string, body?: unknown) =>
    this.call<T>(method, `/__test/as/${username}/api/v4${route}`, body);
  mail = (to?: string) => this.call<TestMail[]>('GET', `/__test/mail${to ? `?to=${encodeURIComponent(to)}` : ''}`);
  /** Changes the client configuration; null takes a key away. */
  config = (changes: Dict<string | null>) => this.call('PUT', '/__test/config', changes);
  /** Changes the app's own configuration for the next load of the page. */
  appConfig = (changes: Dict<unknown>) => this.call('PUT', '/__test/app-config', changes);
  record = <T>(kind: SeedKind | 'survey', id: string) => this.call<T>('GET', `/__test/record/${kind}/${id}`);
  changeRecord = <T>(kind: SeedKind | 'survey', id: string, fields: Dict<unknown>) =>
    this.call<T>('PUT', `/__test/record/${kind}/${id}`, fields);
}

export type StartedServer = TestServer & { stop: () => Promise<void> };

/** Starts a server of its own for a test worker, on a free port. */
export async function startServer(web?: string): Promise<StartedServer> {
  const args = ['--import', 'tsx', 'server/index.ts', '--port', '0', '--test', ...(web ? ['--web', web] : [])];
  const cwd = path.resolve(__dirname, '..');
  const child = spawn(process.execPath, args, { cwd, stdio: ['ignore', 'pipe', 'pipe'] });
  const kill = () => child.kill();
  process.once('exit', kill);
  let errors = '';
  child.stderr.on('data', (data) => {
    errors += data;
  });
  const url = await new Promise<string>((resolve, reject) => {
    child.stdout.once('data', (line) => resolve(JSON.parse(line).url));
    child.once('exit', () => reject(new Error(`The local server has not started: ${errors}`)));
  });
  const stop = async () => {
    process.removeListener('exit', kill);
    if (child.exitCode !== null) return;
    const ended = new Promise((resolve) => child.once('close', resolve));
    kill();
    await ended;
  };
  return Object.assign(new TestServer(url), { stop });
}
