import { isAndroid } from '@/platform/device';
import { openSocket, type Socket } from '@/platform/websocket';

type Timer = ReturnType<typeof setTimeout>;
type SocketOptions = { certificate?: string };
export type ConnectOptions = SocketOptions & { connectionUrl?: string; forceConnection?: boolean };

const OPEN = 1;
const CLOSED = 3;

const RETRY_TIME = 3000;
const LONGEST_RETRY_TIME = 5 * 60 * 1000;
/** After so many failures each further wait is longer. */
const PATIENCE = 7;
const MAX_FAILURES = 100;

/** A line that answers checks and has been silent for so long after one is dead. */
const ANSWER_TIME = 10_000;

export function getRetryTime(failures: number): number {
  if (failures <= PATIENCE) return RETRY_TIME;
  return failures < MAX_FAILURES ? RETRY_TIME * failures : LONGEST_RETRY_TIME;
}

/** The scheme and host of an address. On Android a server expects none of the usual ports in it. */
export function getOrigin(url: string): string | null {
  const origin = /^(?:https?|wss?):(?:\/\/)?[^/]*/.exec(url)?.[0];
  if (!origin) return null;
  const [scheme, host, port] = origin.split(':');
  return isAndroid && (port === '80' || port === '443') ? `${scheme}:${host}` : origin;
}

const parseUrl = (url: string): URL | null => {
  try {
    return new URL(url);
  } catch {
    return null;
  }
};

/**
 * The server may name another address for the live connection. The first message holds the session's token, so in the
 * clear it goes only to the host that gets the token in the clear anyway.
 */
export function getSocketServer(serverUrl: string, named = ''): string {
  const server = parseUrl(serverUrl);
  const address = parseUrl(named);
  const isEncrypted = address?.protocol === 'wss:' || address?.protocol === 'https:';
  const isOpenServer = server?.protocol === 'http:' && server.hostname === address?.hostname;
  return isEncrypted || isOpenServer ? named : serverUrl;
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}

/** Answers to our own frames carry the number of the frame. */
const getReplyNumber = (frame: unknown): unknown =>
  typeof frame === 'object' && frame !== null && 'seq_reply' in frame ? frame.seq_reply : undefined;
const isEvent = (frame: unknown): frame is object =>
  typeof frame === 'object' && frame !== null && !getReplyNumber(frame);

/** One line to the server. It opens again by itself until it is told to stop. */
export class WebSocketConnection {
  private connectionUrl = '';
  private token: string | null = null;
  private sequence = 1;
  private connectFailCount = 0;
  private stop = false;
  private conn: Socket | null = null;
  private connectionTimeout: Timer | undefined;
  private checkTimeout: Timer | undefined;
  /** The number of the last check, and whether this line has ever answered one. */
  private checkNumber = 0;
  private answersChecks = false;
  private lastHeardAt = 0;

  private connectingCallback?: () => void;
  private eventCallback?: (event: object) => void;
  private firstConnectCallback?: () => void;
  private reconnectCallback?: () => void;
  private errorCallback?: (error: unknown) => void;
  private closeCallback?: (failures: number) => void;

  setConnectingCallback = (callback: () => void): void => {
    this.connectingCallback = callback;
  };
  setEventCallback = (callback: (event: object) => void): void => {
    this.eventCallback = callback;
  };
  setFirstConnectCallback = (callback: () => void): void => {
    this.firstConnectCallback = callback;
  };
  setReconnectCallback = (callback: () => void): void => {
    this.reconnectCallback = callback;
  };
  setErrorCallback = (callback: (error: unknown) => void): void => {
    this.errorCallback = callback;
  };
  setCloseCallback = (callback: (failures: number) => void): void => {
    this.closeCallback = callback;
  };

  /** When the server last gave a sign of life. What has happened since may have been missed. */
  getLastHeardAt = (): number => this.lastHeardAt;

  /** Resolves when the line is open. One that exists already stays as it is. */
  initialize = (token?: string | null, options: ConnectOptions = {}): Promise<void> => {
    const { connectionUrl, forceConnection }: ConnectOptions = {
      connectionUrl: this.connectionUrl,
      forceConnection: true,
      ...options,
    };
    if (forceConnection) this.stop = false;
    if (this.conn) return Promise.resolve();
    if (connectionUrl === undefined) return Promise.reject(new Error('websocket must have connection url'));

    this.connectingCallback?.();
    const origin = getOrigin(connectionUrl);
    if (origin === null) {
      return Promise.reject(new Error(`websocket failed to parse origin from ${connectionUrl}`));
    }

    clearTimeout(this.connectionTimeout);
    this.connectionUrl = connectionUrl;
    this.token = token ?? null;
    const conn = openSocket(connectionUrl, { headers: { origin } });
    this.conn = conn;
    this.checkNumber = 0;
    this.answersChecks = false;

    conn.onclose = () => {
      this.conn = null;
      this.sequence = 1;
      this.connectFailCount += 1;
      this.closeCallback?.(this.connectFailCount);
      clearTimeout(this.connectionTimeout);
      this.connectionTimeout = setTimeout(() => {
        if (!this.stop) this.initialize(token, options).catch(() => undefined);
      }, getRetryTime(this.connectFailCount));
    };
    conn.onerror = (error) => this.errorCallback?.(error);
    conn.onmessage = ({ data }) => {
      this.lastHeardAt = Date.now();
      const frame = parse(data);
      if (this.checkNumber && getReplyNumber(frame) === this.checkNumber) this.answersChecks = true;
      if (isEvent(frame)) this.eventCallback?.(frame);
    };
    return new Promise((resolve) => {
      conn.onopen = () => {
        this.lastHeardAt = Date.now();
        if (token) this.sendMessage('authentication_challenge', { token });
        const isReopened = this.connectFailCount > 0;
        this.connectFailCount = 0;
        if (isReopened) this.reconnectCallback?.();
        else this.firstConnectCallback?.();
        resolve();
      };
    });
  };

  /** With `stop` nothing opens again before the next `initialize`, and the session is forgotten. */
  close = (stop = false): void => {
    this.stop = stop;
    this.connectFailCount = 0;
    this.sequence = 1;
    if (stop) {
      // A line that is still opening would sign in to a session that may be over.
      this.token = null;
      clearTimeout(this.connectionTimeout);
      this.drop();
    } else if (this.conn?.readyState === OPEN) {
      this.drop();
    }
  };

  /**
   * Asks for the user's own status to find out whether the line is still alive: a network may forget it without closing
   * it. `onDead` is called when nothing at all comes, and only for a line that has answered before.
   */
  check = (userId: string, onDead: () => void): void => {
    const { conn } = this;
    if (conn?.readyState !== OPEN) return;
    const askedAt = Date.now();
    this.checkNumber = this.sequence;
    this.getStatusesByIds([userId]);
    clearTimeout(this.checkTimeout);
    this.checkTimeout = setTimeout(() => {
      if (conn === this.conn && this.answersChecks && this.lastHeardAt < askedAt) onDead();
    }, ANSWER_TIME);
  };

  private drop(): void {
    const { conn } = this;
    if (!conn) return;
    conn.onopen = null;
    conn.onclose = null;
    conn.onerror = null;
    conn.onmessage = null;
    conn.close();
    this.conn = null;
  }

  /** What cannot be sent now is dropped; without a line it is the reason to open one. */
  private sendMessage(action: string, data: object | null): void {
    const frame = { action, seq: this.sequence, data };
    this.sequence += 1;
    if (this.conn?.readyState === OPEN) {
      this.conn.send(JSON.stringify(frame));
    } else if (!this.conn || this.conn.readyState === CLOSED) {
      this.conn = null;
      if (this.token !== null) this.initialize(this.token).catch(() => undefined);
    }
  }

  userTyping = (channelId: string, parentId: string): void =>
    this.sendMessage('user_typing', { channel_id: channelId, parent_id: parentId });
  getStatuses = (): void => this.sendMessage('get_statuses', null);
  getStatusesByIds = (userIds: string[]): void => this.sendMessage('get_statuses_by_ids', { user_ids: userIds });
}

export const WebSocketClient = new WebSocketConnection();
