import crypto from 'node:crypto';
import fs from 'node:fs';
import type { WebSocket as Line } from 'ws';
import { openLine, send } from './network';
import { fileOf, phone } from './phone';

type Emit = (name: string, event: unknown) => void;
type Done<T = void> = (error: Error | null, result?: T) => void;
type Pair = [string, string];

/** Small texts that need no secrecy. */
const asyncStorage = {
  getAllKeys: (done: Done<string[]>) => done(null, [...phone.plainTexts.keys()]),
  multiGet: (keys: string[], done: Done<[string, string | null][]>) =>
    done(
      null,
      keys.map((key) => [key, phone.plainTexts.get(key) ?? null]),
    ),
  multiSet(pairs: Pair[], done: Done) {
    for (const [key, text] of pairs) phone.plainTexts.set(key, text);
    done(null);
  },
  multiRemove(keys: string[], done: Done) {
    for (const key of keys) phone.plainTexts.delete(key);
    done(null);
  },
  clear(done: Done) {
    phone.plainTexts.clear();
    done(null);
  },
};

/** The cookies that all requests share. */
const cookies = {
  getCookies: async () => Object.fromEntries([...phone.cookies].map(([name, value]) => [name, { name, value }])),
  clearAll: async () => phone.cookies.clear(),
};

/** The live connection. */
function playWebSockets(emit: Emit) {
  const lines = new Map<number, Line>();
  return {
    connect(url: string, protocols: string[] | null, options: { headers?: Record<string, string> }, id: number) {
      const line = openLine(url, protocols ?? [], options.headers ?? {});
      lines.set(id, line);
      line.on('open', () => emit('websocketOpen', { id, protocol: '' }));
      line.on('message', (data) => emit('websocketMessage', { id, type: 'text', data: String(data) }));
      line.on('error', ({ message }) => emit('websocketFailed', { id, message }));
      line.on('close', (code, reason) => emit('websocketClosed', { id, code, reason: String(reason) }));
    },
    send: (text: string, id: number) => lines.get(id)?.send(text),
    close: (code: number, reason: string, id: number) => lines.get(id)?.close(code, reason),
  };
}

const BUTTONS = { buttonPositive: -1, buttonNegative: -2, buttonNeutral: -3 };

type Question = { title: string } & Partial<Record<keyof typeof BUTTONS, string>>;

/** One that comes while another app is in front is lost, and nobody is told. */
const dialogs = {
  getConstants: () => ({ buttonClicked: 'clicked', dismissed: 'dismissed', ...BUTTONS }),
  showAlert(question: Question, _onError: unknown, tell: (action: string, button?: number) => void) {
    if (!phone.isInFront) return;
    const places = Object.keys(BUTTONS) as (keyof typeof BUTTONS)[];
    phone.dialog = {
      title: question.title,
      answer: (text) => tell('clicked', BUTTONS[places.find((place) => question[place] === text) ?? 'buttonPositive']),
      lose: () => tell('dismissed'),
    };
  },
};

type FormPart = { headers: Pair[]; string?: string; uri: string };

/** Forms with files. The phone reads them by their address and chooses the text between the parts itself. */
function playForms(emit: Emit) {
  return {
    sendRequest(method: string, url: string, id: number, pairs: Pair[], { formData = [] }: { formData?: FormPart[] }) {
      const headers = Object.fromEntries(pairs.map(([name, value]) => [name.toLowerCase(), value]));
      const mark = crypto.randomUUID();
      const type = `${headers['content-type'] ?? 'multipart/form-data'}; boundary=${mark}`;
      const pieces = formData.flatMap((part) => [
        `--${mark}\r\n${part.headers.map((pair) => `${pair.join(': ')}\r\n`).join('')}\r\n`,
        part.string ?? fs.readFileSync(fileOf(part.uri)),
        '\r\n',
      ]);
      const body = Buffer.concat([...pieces, `--${mark}--\r\n`].map((piece) => Buffer.from(piece)));
      send(url, method, { ...headers, 'content-type': type }, body, async (message) => {
        emit('didReceiveNetworkResponse', [id, message.statusCode, message.headers, url]);
        emit('didReceiveNetworkData', [id, String(Buffer.concat(await message.toArray()))]);
        emit('didCompleteNetworkResponse', [id, null, false]);
      }).on('error', (error) => emit('didCompleteNetworkResponse', [id, error.message, false]));
    },
  };
}

/** Native modules of the toolkit itself and of packages that use its older road, by their native names. */
export const toolkitModules = (emit: Emit): Record<string, object> => ({
  RNCAsyncStorage: asyncStorage,
  CookieManager: cookies,
  AppState: {
    getConstants: () => ({ initialAppState: 'active' }),
    getCurrentAppState: (tell: (state: object) => void) => tell({ app_state: 'active' }),
  },
  DialogManagerAndroid: dialogs,
  StatusBarManager: {
    setStyle(style: string) {
      phone.barStyle = style;
    },
  },
  WebSocketModule: playWebSockets(emit),
  Networking: playForms(emit),
  // Asked for by every screen that can show a video.
  RNCWebViewModule: {},
});

/** The encrypted store: one map for each name and key, so that a wrong key finds nothing. */
export const NitroModules = {
  createHybridObject: () => ({
    initializeMMKV() {},
    getBaseDirectory: () => phone.folder,
    createMMKV({ id, encryptionKey }: { id: string; encryptionKey: string }) {
      const texts = phone.encryptedStores.get(id + encryptionKey) ?? new Map<string, string>();
      phone.encryptedStores.set(id + encryptionKey, texts);
      return {
        set: (key: string, text: string) => void texts.set(key, text),
        getString: (key: string) => texts.get(key),
        getAllKeys: () => [...texts.keys()],
        remove: (key: string) => texts.delete(key),
        checkContentChanged() {},
      };
    },
  }),
};
