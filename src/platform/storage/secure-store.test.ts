import { createSecureStore, type Vault } from './secure-store';

type Memory = { vault: Vault; texts: Map<string, string>; written: string[]; dieAfter(writes: number): void };

// A vault that writes record by record, as the phone's does, and can be killed in between.
function createMemory(texts = new Map<string, string>()): Memory {
  const written: string[] = [];
  let left = Number.POSITIVE_INFINITY;
  const ids = (prefix: string) => [...texts.keys()].filter((id) => id.startsWith(prefix));
  return {
    texts,
    written,
    dieAfter(writes) {
      left = writes;
    },
    vault: {
      ids: async (prefix) => ids(prefix),
      readAll: async (prefix) => new Map(ids(prefix).map((id) => [id, texts.get(id) ?? ''])),
      async write(items, gone) {
        for (const [id, text] of items) {
          if (left-- <= 0) throw new Error('killed');
          texts.set(id, text);
          written.push(id);
        }
        for (const id of gone) texts.delete(id);
      },
    },
  };
}

function createState(posts: number) {
  const entries = Array.from({ length: posts }, (_, index) => [
    `post${index}`,
    { id: `post${index}`, message: 'hello' },
  ]);
  return {
    app: { version: '1.0.0', previousVersion: '' },
    entities: {
      posts: { posts: Object.fromEntries(entries), selected: 'post1', order: ['post2', 'post1'] },
      empty: {},
    },
    errors: [] as object[],
  };
}

test('gives back what was stored, keys in their order', async () => {
  const memory = createMemory();
  const state = createState(450);
  await createSecureStore(memory.vault).setMap('root', state);
  const restored = await createSecureStore(memory.vault).getMap('root');
  expect(JSON.stringify(restored)).toBe(JSON.stringify(state));
});

test('writes only the records that changed, also right after a restore', async () => {
  const memory = createMemory();
  await createSecureStore(memory.vault).setMap('root', createState(1000));
  const store = createSecureStore(memory.vault);
  const restored = (await store.getMap('root')) as ReturnType<typeof createState>;
  const records = memory.texts.size;
  memory.written.length = 0;

  const { posts } = restored.entities.posts;
  const changed = { ...posts, post500: { id: 'post500', message: 'edited' }, new1: { id: 'new1', message: 'new' } };
  const next = {
    ...restored,
    entities: { ...restored.entities, posts: { ...restored.entities.posts, posts: changed } },
  };
  await store.setMap('root', next);

  // The chunk of the edited post, that of the new one, and the root.
  expect(memory.written).toHaveLength(3);
  expect(memory.texts.size).toBe(records + 1);
  expect(JSON.stringify(await createSecureStore(memory.vault).getMap('root'))).toBe(JSON.stringify(next));
});

test('many single additions do not leave many small records', async () => {
  const memory = createMemory();
  const store = createSecureStore(memory.vault);
  let posts: Record<string, object> = {};
  for (let index = 0; index < 300; index += 1) {
    posts = index % 2 ? { ...posts, [`post${index}`]: {} } : { [`post${index}`]: {}, ...posts };
    await store.setMap('root', { entities: { posts: { posts } } });
  }
  expect(memory.texts.size).toBeLessThan(15);
  expect(Object.keys((await store.getMap('root')) ?? {})).toEqual(['entities']);
});

test.each([0, 1, 4])('keeps the old value whole when it is killed after %d records', async (writes) => {
  const memory = createMemory();
  const store = createSecureStore(memory.vault);
  const old = createState(300);
  await store.setMap('root', old);
  memory.dieAfter(writes);
  await expect(store.setMap('root', createState(700))).rejects.toThrow('killed');

  const again = createMemory(memory.texts);
  const reopened = createSecureStore(again.vault);
  expect(await reopened.getMap('root')).toEqual(old);
  await reopened.setMap('root', { small: true });
  expect(again.texts.size).toBe(1);
});

test.each([
  ['a function', { menu: { action: () => {} } }],
  ['a set', { users: { blocked: new Set(['a']) } }],
  ['a map in a list', { list: [{ inner: new Map() }] }],
])('refuses %s and keeps what was there', async (_, value) => {
  const memory = createMemory();
  const store = createSecureStore(memory.vault);
  await store.setMap('root', { a: 1 });
  await expect(store.setMap('root', value)).rejects.toThrow('plain records');
  expect(await store.getMap('root')).toEqual({ a: 1 });
});

test('writes one more entry of a long list without the others', async () => {
  const memory = createMemory();
  const entries = Array.from({ length: 1000 }, (_, index) => ({ message: `error ${index}` }));
  await createSecureStore(memory.vault).setMap('root', { errors: entries });
  const store = createSecureStore(memory.vault);
  const restored = (await store.getMap('root')) as { errors: object[] };
  memory.written.length = 0;
  const errors = [...restored.errors, { message: 'one more' }];
  await store.setMap('root', { errors });
  expect(memory.written).toHaveLength(2);
  expect(await createSecureStore(memory.vault).getMap('root')).toEqual({ errors });
});

test('a write that is no longer wanted leaves what was stored, and nothing beside it', async () => {
  const memory = createMemory();
  const store = createSecureStore(memory.vault);
  const before = createState(200);
  await store.setMap('root', before);
  const records = memory.texts.size;
  let left = 2;
  await expect(store.setMap('root', createState(400), () => left-- > 0)).rejects.toMatchObject({ cancelled: true });
  expect(await createSecureStore(memory.vault).getMap('root')).toEqual(before);
  await store.setMap('root', { ...before, errors: [] });
  expect(memory.texts.size).toBe(records);
});
