import { generateId } from '@/common/generate-id';
import { PlatformError } from '../common';
import { hasIndexedDb, openDatabase, read, settled, write } from '../indexed-db';
import type { Vault } from './secure-store';

type Sealed = { iv: Uint8Array<ArrayBuffer>; data: ArrayBuffer };

const KEYS = 'keys';
const RECORDS = 'records';
const ALGORITHM = 'AES-GCM';
const WRITER = 'writer';
const LONGEST_TASK = 5;

/** Everything in it is encrypted under a key that the browser keeps and gives to nobody, the page included. */
export async function openVault(name: string): Promise<Vault> {
  if (!hasIndexedDb() || !globalThis.crypto?.subtle) {
    throw new PlatformError('missing', 'Data can be stored only on a page that was opened over https or on localhost.');
  }
  const database = await openDatabase(name, [KEYS, RECORDS]);
  const key = await ownKey(database);
  /** Marks the vault as this page's. Without it anybody may write. */
  let own: string | undefined;
  let onLost = () => {};
  return {
    async claim(callback) {
      const mark = generateId();
      await write(database, RECORDS, (records) => void records.put(mark, WRITER));
      own = mark;
      onLost = callback;
    },
    async readAll(prefix) {
      // Both questions go to one transaction: no write can come between them.
      const records = read(database, RECORDS);
      const range = below(prefix);
      const [ids, sealed] = await Promise.all([
        settled(records.getAllKeys(range)),
        settled<Sealed[]>(records.getAll(range)),
      ]);
      const texts = await Promise.all(sealed.map((record) => unseal(key, record)));
      return new Map(texts.map((text, index) => [String(ids[index]), text]));
    },
    async ids(prefix) {
      return (await settled(read(database, RECORDS).getAllKeys(below(prefix)))).map(String);
    },
    async write(texts, gone) {
      const sealing: Promise<[string, Sealed]>[] = [];
      let start = performance.now();
      for (const [id, text] of texts) {
        if (performance.now() - start > LONGEST_TASK) {
          await pause();
          start = performance.now();
        }
        sealing.push(seal(key, text).then((sealed) => [id, sealed]));
      }
      const sealed = await Promise.all(sealing);
      let isLost = false;
      await write(database, RECORDS, (records) => {
        const writer = records.get(WRITER);
        writer.onsuccess = () => {
          isLost = own !== undefined && writer.result !== own;
          if (isLost) return;
          for (const id of gone) records.delete(id);
          putInTurns(records, sealed);
        };
      });
      if (!isLost) return;
      onLost();
      throw new PlatformError('cancelled', 'Another page writes.');
    },
  };
}

function below(prefix: string): IDBKeyRange {
  return IDBKeyRange.bound(prefix, `${prefix}\uffff`);
}

/** Lets the page draw. A message comes at once also in a hidden page, where timers wait for a second. */
function pause(): Promise<void> {
  return new Promise((resolve) => {
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = () => {
      port1.close();
      resolve();
    };
    port2.postMessage(null);
  });
}

/**
 * Handing over takes time of its own, so after this many bytes the page may draw. Waiting for each small record would take
 * far longer. The transaction stays the same.
 */
const BYTES_AT_ONCE = 100_000;

function putInTurns(records: IDBObjectStore, sealed: [string, Sealed][], first = 0): void {
  let bytes = 0;
  let next = first;
  let last: IDBRequest | undefined;
  for (let item = sealed[next]; item && bytes < BYTES_AT_ONCE; item = sealed[next]) {
    last = records.put(item[1], item[0]);
    bytes += item[1].data.byteLength;
    next += 1;
  }
  if (last) last.onsuccess = () => putInTurns(records, sealed, next);
}

async function ownKey(database: IDBDatabase): Promise<CryptoKey> {
  const made = await crypto.subtle.generateKey({ name: ALGORITHM, length: 256 }, false, ['encrypt', 'decrypt']);
  // Two pages may start at once: only the first key stays.
  await write(database, KEYS, (keys) => {
    const present = keys.getKey('own');
    present.onsuccess = () => {
      if (present.result === undefined) keys.put(made, 'own');
    };
  });
  return settled<CryptoKey>(read(database, KEYS).get('own'));
}

async function seal(key: CryptoKey, text: string): Promise<Sealed> {
  const iv = crypto.getRandomValues(new Uint8Array(12));
  return { iv, data: await crypto.subtle.encrypt({ name: ALGORITHM, iv }, key, new TextEncoder().encode(text)) };
}

async function unseal(key: CryptoKey, { iv, data }: Sealed): Promise<string> {
  return new TextDecoder().decode(await crypto.subtle.decrypt({ name: ALGORITHM, iv }, key, data));
}
