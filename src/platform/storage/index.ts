import AsyncStorage from '@react-native-async-storage/async-storage';
import { getRandomBytes } from 'expo-crypto';
import * as Keychain from 'expo-secure-store';
import { AppState } from 'react-native';
import { createMMKV, type MMKV } from 'react-native-mmkv';
import { isRecord } from '../common';
import { createSecureStore, type Vault } from './secure-store';
import type { Credentials, Login, PlainStore, SecureStore } from './types';

export type * from './types';

const stores = new Map<string, Promise<SecureStore>>();

export function openSecureStore(instanceId = 'default'): Promise<SecureStore> {
  const open = stores.get(instanceId) ?? openStore(instanceId);
  stores.set(instanceId, open);
  // A later try may succeed.
  open.catch(() => stores.delete(instanceId));
  return open;
}

async function openStore(id: string): Promise<SecureStore> {
  const storage = createMMKV({
    id,
    encryptionKey: await ownKey(`store.${keychainName(id)}`),
    encryptionType: 'AES-256',
    mode: 'multi-process',
  });
  return createSecureStore(toVault(storage));
}

/** 32 letters: the store takes the key as text. */
async function ownKey(name: string): Promise<string> {
  const kept = await Keychain.getItemAsync(name);
  if (kept) return kept;
  const made = [...getRandomBytes(16)].map((byte) => byte.toString(16).padStart(2, '0')).join('');
  await Keychain.setItemAsync(name, made);
  return made;
}

const PAUSE_AFTER = 8;

let goOn = () => {};
AppState.addEventListener('change', () => goOn());

/** Lets the screen draw. In the background nothing is drawn, and timers stand still there. */
async function pause(): Promise<void> {
  if (AppState.currentState === 'background') return;
  await new Promise<void>((resolve) => {
    goOn = resolve;
    setTimeout(resolve, 0);
  });
}

function toVault(storage: MMKV): Vault {
  const ids = (prefix: string) => storage.getAllKeys().filter((id) => id.startsWith(prefix));
  return {
    ids: async (prefix) => ids(prefix),
    readAll: async (prefix) => new Map(ids(prefix).map((id) => [id, storage.getString(id) ?? ''])),
    async write(texts, gone) {
      let start = Date.now();
      for (const [id, text] of texts) {
        storage.set(id, text);
        if (Date.now() - start > PAUSE_AFTER) {
          await pause();
          start = Date.now();
        }
      }
      for (const id of gone) storage.remove(id);
    },
  };
}

export const plainStore: PlainStore = {
  getItem: (key) => AsyncStorage.getItem(key),
  setItem: (key, text) => AsyncStorage.setItem(key, text),
  removeItem: (key) => AsyncStorage.removeItem(key),
  getAllKeys: async () => [...(await AsyncStorage.getAllKeys())],
  multiGet: async (keys) => (await AsyncStorage.multiGet(keys)).map(([key, text]) => [key, text]),
  multiRemove: (keys) => AsyncStorage.multiRemove(keys),
  clear: () => AsyncStorage.clear(),
};

// The keychain takes letters, digits and a few signs only.
function keychainName(name: string): string {
  return [...new TextEncoder().encode(name)].map((byte) => byte.toString(16).padStart(2, '0')).join('');
}

async function readLogin(name: string): Promise<Login | null> {
  const text = await Keychain.getItemAsync(name);
  if (!text) return null;
  const login: unknown = JSON.parse(text);
  if (!isRecord(login) || typeof login.username !== 'string' || typeof login.password !== 'string') return null;
  return { username: login.username, password: login.password };
}

const loginName = (server: string) => `login.${keychainName(server)}`;

export const credentials: Credentials = {
  get: (server) => readLogin(loginName(server)),
  set: (server, username, password) => Keychain.setItemAsync(loginName(server), JSON.stringify({ username, password })),
  remove: (server) => Keychain.deleteItemAsync(loginName(server)),
  getGeneric: () => readLogin('login'),
};
