import { isRecord, PlatformError } from '../common';
import { idsOf, type Node, plan, restore, type StoredNode, toStored, toText } from './tree';
import type { SecureStore, Turns } from './types';

/** An encrypted place for small texts under ids. */
export type Vault = {
  readAll(prefix: string): Promise<Map<string, string>>;
  ids(prefix: string): Promise<string[]>;
  /** Takes the texts one by one, so that it can let the screen draw in between. The last one makes the others count. */
  write(texts: Iterable<[id: string, text: string]>, gone: string[]): Promise<void>;
  /**
   * From now on only this page can write. One that has been hanging may not know yet that its turn is over: its next write
   * calls back and rejects with an error that is `cancelled`.
   */
  claim?(onLost: () => void): Promise<void>;
};

/** Which of several pages may write to a vault that they share. */
export type Turn = {
  isMine(): boolean;
  take(): Promise<void>;
  leave(): void;
  /**
   * `begin` is called when this page's turn has come and before it counts; `end` when another page asks for it, which
   * gets it once this one leaves it.
   */
  follow(listener: { begin(): Promise<void>; end(): Promise<void> }): void;
};
type SharedTurn = Turn & {
  /** Calls back whenever this page should have the turn. */
  onWanted(callback: () => void): void;
};

const BETWEEN = '\u0000';

/** Without a turn, nobody else writes to the vault. */
export function createSecureStore(vault: Vault, turn?: SharedTurn): SecureStore {
  const known = new Map<string, Node>();
  // Records that no root names: an interrupted write left them behind.
  const orphans = new Map<string, string[]>();
  const session = Math.random().toString(36).slice(2, 8);
  let count = 0;
  let queue: Promise<unknown> = Promise.resolve();

  function inOrder<T>(task: () => Promise<T>): Promise<T> {
    const result = queue.then(task);
    queue = result.catch(() => {});
    return result;
  }

  async function read(key: string): Promise<object | null> {
    const root = `${key}${BETWEEN}`;
    const texts = await vault.readAll(root);
    const stored = texts.get(root);
    if (stored === undefined) return null;
    const node = restore(JSON.parse(stored), (id) => {
      const text = texts.get(root + id);
      if (text === undefined) throw new Error('The stored value is incomplete.');
      return JSON.parse(text);
    });
    known.set(key, node);
    const named = new Set(idsOf(node));
    orphans.set(
      key,
      [...texts.keys()].filter((id) => id !== root && !named.has(id.slice(root.length))),
    );
    return isRecord(node.value) || Array.isArray(node.value) ? node.value : null;
  }

  async function save(key: string, value: object, isWanted: () => boolean): Promise<void> {
    const root = `${key}${BETWEEN}`;
    const old = known.get(key);
    const kept: [string, () => unknown][] = [];
    const node = plan(value, old, (item) => {
      count += 1;
      const id = `${session}${count.toString(36)}`;
      kept.push([id, item]);
      return id;
    });
    if (node === old) return;
    const named = new Set(idsOf(node));
    const before = old ? [...idsOf(old).map((id) => root + id), ...(orphans.get(key) ?? [])] : await vault.ids(root);
    const gone = before.filter((id) => id !== root && !named.has(id.slice(root.length)));
    try {
      await vault.write(texts(root, kept, toStored(node), isWanted), gone);
    } catch (error) {
      // Some of them may lie there already.
      orphans.set(key, [...(orphans.get(key) ?? []), ...kept.map(([id]) => root + id)]);
      throw error;
    }
    orphans.delete(key);
    known.set(key, node);
  }

  function* texts(
    root: string,
    kept: [string, () => unknown][],
    stored: StoredNode,
    isWanted: () => boolean,
  ): Generator<[string, string]> {
    for (const [id, item] of kept) {
      if (!isWanted()) throw new PlatformError('cancelled');
      yield [root + id, toText(item())];
    }
    yield [root, toText(stored)];
  }

  async function remove(key: string): Promise<void> {
    known.delete(key);
    await vault.write([], await vault.ids(`${key}${BETWEEN}`));
  }

  function change(key: string, value: object | null, isWanted = () => true): Promise<void> {
    return inOrder(async () => {
      if (turn && !turn.isMine()) throw new Error('Another page writes.');
      await (value ? save(key, value, () => isWanted() && turn?.isMine() !== false) : remove(key));
    });
  }

  function share({ isMine, take, leave, follow, onWanted }: SharedTurn): Turns {
    let listener: Parameters<Turns['follow']>[0] | null = null;
    const report = (error: unknown) => console.warn('What another page shares could not be read or written', error);
    const claim = async () => vault.claim?.(leave);
    if (isMine()) inOrder(claim).catch(report);
    follow({
      async begin() {
        // Another page has written since: what this one knows of the records no longer holds.
        await inOrder(async () => {
          await claim();
          known.clear();
          orphans.clear();
        });
        await listener?.begin();
      },
      async end() {
        await listener?.end().catch(report);
        // After the writes that have begun.
        await inOrder(async () => leave());
      },
    });
    return {
      isMine,
      take,
      follow(next) {
        listener = next;
        onWanted(() => void take().catch(report));
      },
    };
  }

  return {
    getMap: (key) => inOrder(() => read(key)),
    setMap: change,
    removeItem: (key) => change(key, null),
    ...(turn && { turns: share(turn) }),
  };
}
