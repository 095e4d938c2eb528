import { toViewUrl } from '../files/index.web';
import { isTextType } from '../files/transfer';
import { isServer, notKept, originOf, sessionHeaders, withoutSession } from '../http/session';

// Pictures that a plain <img> could not load: those of the server, which wants the session, and kept files. Each is
// fetched once and lives as long as a view shows it; of the server's the most recently used stay on.
const KEPT_UNUSED = 200;

type Picture = { url: string | null; ready: Promise<string>; users: number };

const pictures = new Map<string, Picture>();

/** While somebody signs out, the page still draws pictures of a server that is already forgotten. */
const isOurs = (uri: string): boolean => isServer(uri) || originOf(uri) === window.location.origin;

/** An address that needs no help from here. */
export function isPlain(uri: string, headers?: Record<string, string>): boolean {
  // A bundled picture lies below /assets on the page's own address.
  return /^(data:|blob:|\/assets\/)/i.test(uri) || (/^https?:/i.test(uri) && !headers && !isOurs(uri));
}

async function load(uri: string, headers: Record<string, string> = {}): Promise<string> {
  if (!/^https?:/i.test(uri)) return toViewUrl(uri);
  const login = { ...sessionHeaders(uri), ...withoutSession(uri, headers) };
  // The browser has few connections to one server, and pictures must not hold up what somebody wants to read.
  const response = await fetch(uri, { ...(isOurs(uri) && notKept), headers: login, priority: 'low' });
  if (!response.ok) throw new Error(`The picture was answered with status ${response.status}.`);
  // A network that wants its own sign-in first answers everything with its page.
  if (isTextType(response.headers.get('Content-Type') ?? undefined)) throw new Error('The answer is no picture.');
  return URL.createObjectURL(await response.blob());
}

export function keyOf(uri: string, headers?: Record<string, string>): string {
  return headers ? `${uri} ${JSON.stringify(headers)}` : uri;
}

/** The picture's address if it is there already, so that a list row draws it at once. */
export function readyUrl(key: string): string | null {
  return pictures.get(key)?.url ?? null;
}

export function take(uri: string, headers?: Record<string, string>): Promise<string> {
  const key = keyOf(uri, headers);
  const present = pictures.get(key);
  const picture = present ?? { url: null, ready: load(uri, headers), users: 0 };
  picture.users += 1;
  // The newest stands last.
  pictures.delete(key);
  pictures.set(key, picture);
  if (!present) {
    picture.ready.then(
      (url) => {
        picture.url = url;
      },
      // A later view tries again.
      () => pictures.delete(key),
    );
  }
  return picture.ready;
}

export function release(uri: string, headers?: Record<string, string>): void {
  const own = pictures.get(keyOf(uri, headers));
  if (own) own.users = Math.max(0, own.users - 1);
  // A kept file's address belongs to the file store, which ends it when the file changes.
  if (own?.users === 0 && !/^https?:/i.test(uri)) pictures.delete(keyOf(uri, headers));
  const unused = [...pictures].filter(([, picture]) => picture.users === 0 && picture.url);
  for (const [key, { url }] of unused.slice(0, Math.max(0, unused.length - KEPT_UNUSED))) {
    pictures.delete(key);
    if (url) URL.revokeObjectURL(url);
  }
}
