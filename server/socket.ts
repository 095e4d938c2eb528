import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import { type WebSocket, WebSocketServer } from 'ws';
import { signedOut } from './errors';
import { eventData, type Outgoing, statusChanged } from './events';
import { tokenOf } from './http';
import { Input } from './input';
import type { World } from './world';

type Connection = { socket: WebSocket; token: string; userId: string; sequence: number };

/** The live connections. A socket is its session cookie's until it names another session, and hears nothing before. */
export class Hub {
  private readonly server = new WebSocketServer({ noServer: true, maxPayload: 64 * 1024 });
  private readonly connections = new Map<string, Set<Connection>>();
  /** Users whose sockets a test keeps away. */
  private readonly refused = new Set<string>();

  constructor(private readonly world: () => World) {}

  upgrade(request: IncomingMessage, stream: Duplex, head: Buffer): void {
    // A browser sends its cookies along, so a user who is kept away sees the opening itself fail.
    const token = tokenOf(request);
    const session = this.world().liveSession(token);
    if (session && this.refused.has(session.user_id)) {
      stream.end('HTTP/1.1 503 Service Unavailable\r\nConnection: close\r\n\r\n');
      return;
    }
    this.server.handleUpgrade(request, stream, head, (socket) => this.welcome(socket, session && token));
  }

  private welcome(socket: WebSocket, cookie?: string): void {
    let connection = cookie ? this.authenticate(socket, cookie) : undefined;
    const forget = () => {
      if (connection) this.connections.get(connection.userId)?.delete(connection);
    };
    socket.on('error', () => socket.terminate());
    socket.on('close', forget);
    if (connection) this.greet(connection);
    socket.on('message', (message) => {
      const frame = parse(message.toString());
      if (!frame) return;
      try {
        const isChallenge = frame.text('action') === 'authentication_challenge';
        const token = isChallenge ? new Input(frame.record('data')).text('token') : connection?.token;
        const isNew = !connection || token !== connection.token;
        if (isNew) {
          forget();
          connection = this.authenticate(socket, token, frame.number('seq'));
        }
        if (!connection) return;
        this.answer(connection, frame);
        if (isNew) this.greet(connection);
      } catch {
        // A frame that makes no sense is dropped; the connection goes on.
      }
    });
  }

  private authenticate(socket: WebSocket, token = '', seq_reply = 1): Connection | undefined {
    const session = this.world().liveSession(token);
    if (!session) {
      socket.send(JSON.stringify({ status: 'FAIL', seq_reply, error: signedOut() }));
      socket.close();
      return undefined;
    }
    if (this.refused.has(session.user_id)) {
      socket.terminate();
      return undefined;
    }
    return { socket, token, userId: session.user_id, sequence: 0 };
  }

  private answer(connection: Connection, frame: Input): void {
    connection.socket.send(JSON.stringify({ status: 'OK', seq_reply: frame.number('seq') ?? 1 }));
    const action = frame.text('action');
    if (action === 'user_typing') this.typing(connection, new Input(frame.record('data')));
  }

  private greet(connection: Connection): void {
    const world = this.world();
    const { userId } = connection;
    const known = this.connections.get(userId) ?? new Set();
    this.connections.set(userId, known.add(connection));
    this.send(connection, frameOf({ event: 'hello', data: { server_version: world.version }, to: [userId] }));
    const status = world.statusOf(userId);
    if (status.manual || status.status === 'online') return;
    world.statuses.set(userId, { user_id: userId, status: 'online', manual: false });
    this.deliver([statusChanged(userId, 'online')]);
  }

  private typing({ userId }: Connection, data: Input): void {
    const channel_id = data.text('channel_id');
    const members = this.world().memberIds(channel_id);
    if (!members.includes(userId)) return;
    const others = members.filter((id) => id !== userId);
    const event = { user_id: userId, parent_id: data.text('parent_id') };
    this.deliver([{ event: 'typing', data: event, broadcast: { channel_id }, to: others }]);
  }

  private send(connection: Connection, frame: string): void {
    if (connection.socket.readyState !== connection.socket.OPEN) return;
    if (!this.world().liveSession(connection.token)) {
      connection.socket.close();
      return;
    }
    connection.sequence += 1;
    connection.socket.send(`${frame.slice(0, -1)},"seq":${connection.sequence}}`);
  }

  deliver(events: Outgoing[]): void {
    for (const event of events) {
      const frame = frameOf(event);
      const users = event.to === 'all' ? this.connections.keys() : event.to;
      for (const user of users) {
        for (const connection of this.connections.get(user) ?? []) this.send(connection, frame);
      }
    }
  }

  drop(userId?: string): void {
    for (const [user, connections] of this.connections) {
      if (userId !== undefined && user !== userId) continue;
      for (const { socket } of connections) socket.terminate();
    }
  }

  refuse(userId: string, refused: boolean): void {
    if (refused) this.refused.add(userId);
    else this.refused.delete(userId);
  }

  reset(): void {
    this.refused.clear();
    this.drop();
    for (const socket of this.server.clients) socket.terminate();
  }
}

function frameOf({ event, data, broadcast }: Outgoing): string {
  const all = { channel_id: '', team_id: '', user_id: '', ...broadcast };
  return JSON.stringify({ event, data: eventData(data), broadcast: all });
}

function parse(text: string): Input | undefined {
  try {
    return new Input(JSON.parse(text));
  } catch {
    return undefined;
  }
}
