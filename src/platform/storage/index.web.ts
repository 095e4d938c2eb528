import { exposeTesting } from '../common';
import { leaveAtOnce } from '../leaving';
import { createSecureStore, type Vault } from './secure-store';
import { onTurnedTo, openTurn } from './turn.web';
import type { Credentials, Login, PlainStore, SecureStore } from './types';
import { openVault } from './vault.web';

export type * from './types';

const stores = new Map<string, Promise<SecureStore>>();

export function openSecureStore(instanceId = 'default'): Promise<SecureStore> {
  const open = stores.get(instanceId) ?? openStore(`brevlo-store-${instanceId}`);
  stores.set(instanceId, open);
  // A later try may succeed.
  open.catch(() => stores.delete(instanceId));
  return open;
}

async function openStore(name: string): Promise<SecureStore> {
  const vault = await openVault(name);
  return createSecureStore(vault, { ...(await openTurn(name)), onWanted: onTurnedTo });
}

const PREFIX = 'brevlo:';

function plainKeys(): string[] {
  return Object.keys(localStorage)
    .filter((key) => key.startsWith(PREFIX))
    .map((key) => key.slice(PREFIX.length));
}

export const plainStore: PlainStore = {
  getItem: async (key) => localStorage.getItem(PREFIX + key),
  setItem: async (key, text) => localStorage.setItem(PREFIX + key, text),
  removeItem: async (key) => localStorage.removeItem(PREFIX + key),
  getAllKeys: async () => plainKeys(),
  multiGet: async (keys) => keys.map((key) => [key, localStorage.getItem(PREFIX + key)]),
  async multiRemove(keys) {
    for (const key of keys) localStorage.removeItem(PREFIX + key);
  },
  async clear() {
    for (const key of plainKeys()) localStorage.removeItem(PREFIX + key);
  },
};

const GENERIC = 'generic';
const SERVER = 'server ';

let logins: Promise<Vault> | null = null;
let otherPages: BroadcastChannel | null = null;
let queue: Promise<unknown> = Promise.resolve();

function withLogins<T>(task: (vault: Vault) => Promise<T>): Promise<T> {
  logins ??= openVault('brevlo-logins');
  const open = logins;
  open.catch(() => {
    logins = null;
  });
  if (!otherPages && typeof BroadcastChannel !== 'undefined') {
    otherPages = new BroadcastChannel('brevlo-login');
    // Who signs in or out in one page does so in all: they start anew with what is stored now.
    otherPages.onmessage = () => leaveAtOnce(() => location.reload());
  }
  const result = queue.then(async () => task(await open));
  queue = result.catch(() => {});
  return result;
}

async function readLogin(vault: Vault, id: string): Promise<Login | null> {
  const text = (await vault.readAll(id)).get(id);
  return text === undefined ? null : JSON.parse(text);
}

export const credentials: Credentials = {
  get: (server) => withLogins((vault) => readLogin(vault, SERVER + server)),
  set: (server, username, password) =>
    withLogins(async (vault) => {
      const id = SERVER + server;
      const before = await readLogin(vault, id);
      await vault.write([[id, JSON.stringify({ username, password })]], []);
      if (before?.password !== password) otherPages?.postMessage(server);
    }),
  remove: (server) =>
    withLogins(async (vault) => {
      const id = SERVER + server;
      const had = await readLogin(vault, id);
      await vault.write([], [id]);
      if (had) otherPages?.postMessage(server);
    }),
  getGeneric: () => withLogins((vault) => readLogin(vault, GENERIC)),
};

export const testing: { setGeneric(login: Login): Promise<void> } = exposeTesting('storage', {
  openSecureStore,
  plainStore,
  credentials,
  setGeneric: (login: Login) => withLogins((vault) => vault.write([[GENERIC, JSON.stringify(login)]], [])),
});
