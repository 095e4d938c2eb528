import type { OrderedPosts, PostRecord } from '@/client/records';
import { type AppStore, StoreHolder } from '@/common/store-holder';
import { appVersion } from '@/platform/device';
import { plainStore } from '@/platform/storage';
import { configureStore } from '@/store/configure';
import { initialState } from '@/store/initial-state';
import { cleanUpState } from '@/store/persistence/clean-up';
import { waitForHydration } from '@/store/persistence/hydration';
import { LEGACY_PREFIX } from '@/store/persistence/legacy';
import { getStateForReset } from '@/store/persistence/reset';
import type { StorageAdapter } from '@/store/persistence/storage';
import { takeOver, type Written } from '@/store/persistence/written';
import type { PartialState } from '@/store/state';
import { dispatchPart } from '@/testing/fixtures';

type Disk = { writes: number; storage: StorageAdapter };

/** A store on disk that takes plain data only. */
function createDisk(value: object | null = null): Disk {
  let text = value && JSON.stringify(value);
  const disk: Disk = {
    writes: 0,
    storage: {
      getItem: async () => (text ? JSON.parse(text) : null),
      setItem: async (_key, state) => {
        text = JSON.stringify(state, (_name, member) => {
          if (typeof member === 'function' || member instanceof Set) throw new TypeError('Not plain');
          return member;
        });
        disk.writes++;
      },
      removeItem: async () => {},
    },
  };
  return disk;
}

/** What a new start of the app finds. */
async function start({ storage }: { storage: StorageAdapter }) {
  const { store, persistor } = configureStore(storage);
  await new Promise<void>((done) => waitForHydration(store, done));
  return { store, persistor, state: store.getState() };
}

function post(id: string, time: number, members: Partial<PostRecord> = {}): PostRecord {
  return {
    ...{ id, pending_post_id: '', channel_id: 'chat', user_id: 'ben', root_id: '', parent_id: '', type: '' },
    ...{ title: '', message: id, props: {}, create_at: time, update_at: time, edit_at: 0, delete_at: 0 },
    ...{ is_pinned: false, reply_count: 0, has_reactions: false },
    ...members,
  };
}

function page(count: number, channel_id: string): OrderedPosts {
  const list = Array.from({ length: count }, (_, index) => post(`${channel_id}${index}`, 1000 - index, { channel_id }));
  return {
    order: list.map(({ id }) => id),
    posts: Object.fromEntries(list.map((item) => [item.id, item])),
    next_post_id: '',
    prev_post_id: '',
  };
}

function load(store: AppStore, channelId: string, count: number) {
  const data = page(count, channelId);
  dispatchPart(store, { type: 'RECEIVED_POSTS', data });
  dispatchPart(store, { type: 'RECEIVED_POSTS_IN_CHANNEL', channelId, data, recent: true, oldest: true });
}

beforeEach(() => plainStore.clear());

test('a restart brings back what lasts, with its sets, and nothing that was passing', async () => {
  const disk = createDisk();
  const { store, persistor, state } = await start(disk);
  expect([state.app.version, state.app.previousVersion]).toEqual([appVersion, undefined]);
  dispatchPart(store, { type: 'RECEIVED_PROFILE_IN_CHANNEL', data: { id: 'chat', user_id: 'ben' } });
  store.dispatch({ type: 'typing', data: { id: 'chat', userId: 'ben', now: 1 } });
  store.dispatch({ type: 'SET_DEEP_LINK_URL', url: 'app://post' });
  store.dispatch({ type: 'SET_CHANNEL_LOADER', loading: true });
  store.dispatch({ type: 'POST_DRAFT_CHANGED', channelId: 'chat', draft: 'half a sen' });
  store.dispatch({ type: 'SELECTED_ACTION_MENU', data: { dataSource: 'users', onSelect: () => {} } });
  store.dispatch({ type: 'WEBSOCKET_SUCCESS', timestamp: 5000 });
  await persistor.flush();

  const { state: next } = await start(disk);
  expect(next.entities.users.profilesInChannel).toEqual({ chat: new Set(['ben']) });
  expect(next.entities.typing).toEqual({});
  expect(next.views.root).toEqual({ deepLinkURL: '', hydrationComplete: true });
  expect([next.views.channel.loading, next.views.channel.drafts.chat?.draft]).toEqual([false, 'half a sen']);
  expect(next.views.post.selectedMenuAction).toEqual({});
  // What came since the connection last opened may have been missed.
  expect(next.websocket).toEqual({ connected: false, lastConnectAt: 5000, lastDisconnectAt: 5000 });
  expect(next.app.previousVersion).toBe(appVersion);
});

test('a restart keeps the newest posts of the last channels, and every unsent post as failed', async () => {
  const disk = createDisk();
  const { store, persistor } = await start(disk);
  const channel = { id: 'chat', total_msg_count: 0 };
  dispatchPart(store, { type: 'SELECT_CHANNEL', data: 'chat', extra: { channel, member: {}, teamId: 'team' } });
  load(store, 'chat', 100);
  load(store, 'far', 20);
  load(store, initialState.views.channel.homeChannelId, 70);
  const pending = post('me:1', 1, { pending_post_id: 'me:1', channel_id: 'far' });
  const pendingReply = { ...pending, id: 'me:2', pending_post_id: 'me:2', channel_id: 'unseen', root_id: 'root' };
  dispatchPart(store, { type: 'RECEIVED_NEW_POST', data: pending });
  dispatchPart(store, { type: 'RECEIVED_NEW_POST', data: pendingReply });
  await persistor.flush();

  const { posts } = (await start(disk)).state.entities;
  expect(posts.postsInChannel.chat).toEqual([{ order: page(60, 'chat').order, recent: true, oldest: false }]);
  expect(posts.postsInChannel.far?.map(({ order }) => order)).toEqual([['me:1']]);
  expect(posts.postsInChannel[initialState.views.channel.homeChannelId]?.[0]?.order).toHaveLength(60);
  expect(posts.postsInThread).toEqual({ root: ['me:2'] });
  expect(Object.keys(posts.posts)).toHaveLength(122);
  expect([posts.posts['me:1'], posts.pendingPostIds]).toEqual([{ ...pending, failed: true }, []]);
});

test('what is dispatched before the restore waits for it', async () => {
  const disk = createDisk({ ...initialState, entities: { users: { currentUserId: 'anna' } } });
  const { store } = configureStore(disk.storage);
  store.dispatch({ type: 'SET_DEEP_LINK_URL', url: 'app://post' });
  expect(store.getState().views.root.deepLinkURL).toBe('');
  await new Promise<void>((done) => waitForHydration(store, done));
  expect(store.getState().views.root.deepLinkURL).toBe('app://post');
  expect(store.getState().entities.users.currentUserId).toBe('anna');
});

describe('a state that was not read is not written over', () => {
  const draft = { entities: {}, views: { search: 'half a sen' }, app: { version: '1' } };
  const broken = (times: number): { disk: Disk; reads: () => number } => {
    const disk = createDisk(draft);
    const { getItem } = disk.storage;
    let reads = 0;
    disk.storage.getItem = async (key) => {
      reads += 1;
      if (reads <= times) throw new Error('The disk is busy.');
      return getItem(key);
    };
    return { disk, reads: () => reads };
  };
  const restart = async ({ storage }: Disk) => (await start({ storage })).state.views.search;
  beforeEach(() => jest.spyOn(console, 'warn').mockImplementation());
  afterEach(() => jest.restoreAllMocks());

  test('when the app goes to the background while it starts', async () => {
    const disk = createDisk(draft);
    await configureStore(disk.storage).persistor.flush();
    expect(disk.writes).toBe(0);
    expect(await restart(disk)).toBe('half a sen');
  });

  test('when a read fails and the next one does not', async () => {
    const { disk } = broken(1);
    expect(await restart(disk)).toBe('half a sen');
  });

  test('when nobody can be asked, or until the person gives it up', async () => {
    const { disk } = broken(4);
    const { state, persistor } = await start(disk);
    await persistor.flush();
    expect([state.views.search, disk.writes]).toEqual(['', 0]);

    const unreadable = broken(Number.POSITIVE_INFINITY);
    const onUnreadable = jest.fn<Promise<'retry' | 'start empty'>, []>();
    onUnreadable.mockResolvedValueOnce('retry').mockResolvedValueOnce('start empty');
    const { store, persistor: writer } = configureStore(unreadable.disk.storage, {}, { onUnreadable });
    await new Promise<void>((done) => waitForHydration(store, done));
    expect(store.getState().app.previousVersion).toBe(appVersion);
    await writer.flush();
    expect([onUnreadable.mock.calls.length, unreadable.disk.writes]).toEqual([2, 1]);
  });
});

test('a burst of changes is one write, and what is not stored is none', async () => {
  const disk = createDisk();
  const { store, persistor } = await start(disk);
  await persistor.flush();
  const before = disk.writes;
  for (let index = 0; index < 50; index++) store.dispatch({ type: 'SEARCH_DRAFT_CHANGED', text: `${index}` });
  await new Promise((done) => setTimeout(done, 250));
  expect(disk.writes).toBe(before + 1);
  store.dispatch({ type: 'typing', data: { id: 'chat', userId: 'ben', now: 1 } });
  await new Promise((done) => setTimeout(done, 150));
  expect(disk.writes).toBe(before + 1);
});

test.each([
  ['comes here', 'Hello', 'Hello', 'Hello there', 'Hello there'],
  ['does not take the place of what is being written here', 'Hello', 'Hello you', 'Hello there', 'Hello you'],
])('a draft that another page has changed %s', (_name, common, mine, theirs, expected) => {
  const written = (draft: string): Written => ({
    ...{ userId: 'me', replies: {}, unsent: {} },
    drafts: { chat: { draft, cursorPosition: 0, files: [] } },
  });
  const [taken] = takeOver(written(common), written(mine), written(theirs));
  expect(taken).toMatchObject({ drafts: { chat: { draft: expected } } });
});

test('a message that is being sent is on disk before anything else', async () => {
  const disk = createDisk();
  const { store, persistor } = await start(disk);
  load(store, 'chat', 3);
  store.dispatch({ type: 'POST_DRAFT_CHANGED', channelId: 'chat', draft: 'Hello' });
  await persistor.flush();

  const { setItem } = disk.storage;
  const killed = new Promise<void>((resolve) => {
    let writes = 0;
    disk.storage.setItem = async (...item) => {
      if (writes++) return resolve();
      return setItem(...item);
    };
  });
  store.dispatch({ type: 'SEARCH_DRAFT_CHANGED', text: 'much else' });
  store.dispatch({ type: 'POST_DRAFT_CHANGED', channelId: 'chat', draft: '' });
  const pending = post('me:1', 2000, { pending_post_id: 'me:1', root_id: 'chat1' });
  dispatchPart(store, { type: 'RECEIVED_FILES_FOR_POST', postId: 'me:1', data: [{ id: 'photo' }] });
  store.dispatch({ type: 'RECEIVED_NEW_POST', data: pending });
  await killed;
  disk.storage.setItem = setItem;

  const { entities, views } = (await start(disk)).state;
  expect([views.search, views.channel.drafts.chat?.draft]).toEqual(['', '']);
  expect(entities.posts.posts['me:1']).toEqual({ ...pending, failed: true });
  expect(entities.posts.postsInThread).toEqual({ chat1: ['me:1'] });
  expect(entities.posts.postsInChannel.chat?.[0]?.order).toEqual(['me:1']);
  expect(entities.files.fileIdsByPostId).toEqual({ 'me:1': ['photo'] });
});

test('the first write after the sign-in gives way to no message, which it would only delay', async () => {
  const disk = createDisk();
  const { store, persistor } = await start(disk);
  await persistor.flush();

  const { setItem } = disk.storage;
  const written = new Promise<boolean | undefined>((resolve) => {
    disk.storage.setItem = async (key, value, callback, isWanted) => {
      store.dispatch({ type: 'RECEIVED_NEW_POST', data: post('me:1', 2000, { pending_post_id: 'me:1' }) });
      resolve(isWanted?.() ?? true);
      disk.storage.setItem = setItem;
      return setItem(key, value, callback, isWanted);
    };
  });
  dispatchPart(store, { type: 'RECEIVED_ME', data: { id: 'me' } });
  expect(await written).toBe(true);
});

describe('the state of the earlier version', () => {
  const keep = (name: string, text: string) => plainStore.setItem(LEGACY_PREFIX + name, text);
  const leftovers = async () => (await plainStore.getAllKeys()).sort();

  beforeEach(async () => {
    await keep('app', '{"version":"0.9","build":"7"}');
    await keep('errors', 'not JSON');
    await keep('views', '{"search":"old words","root":{"hydrationComplete":true}}');
    await plainStore.setItem(`other ${LEGACY_PREFIX}`, '1');
  });

  test('is taken over once, without what cannot be read', async () => {
    const disk = createDisk();
    const { state, persistor, store } = await start(disk);
    expect([state.app.previousVersion, state.views.search, state.errors]).toEqual(['0.9', 'old words', []]);
    store.dispatch({ type: 'SEARCH_DRAFT_CHANGED', text: 'new words' });
    await persistor.flush();
    await new Promise((done) => setTimeout(done));
    expect(await leftovers()).toEqual([`${LEGACY_PREFIX}errors`, `other ${LEGACY_PREFIX}`]);
    expect((await start(disk)).state.views.search).toBe('new words');
  });

  test('stays until it is written, and never covers what was written', async () => {
    const full = createDisk();
    full.storage.setItem = async () => {
      throw new Error('disk full');
    };
    const warn = jest.spyOn(console, 'warn').mockImplementation(() => {});
    await start(full);
    await new Promise((done) => setTimeout(done, 150));
    expect(await leftovers()).toHaveLength(4);
    expect(warn).toHaveBeenCalled();
    warn.mockRestore();
    const written = createDisk({ views: { search: 'new words' } });
    expect((await start(written)).state.views.search).toBe('new words');
  });
});

test('posts past the retention time go, also where an older version stored one channel a team', () => {
  const data = page(3, 'chat');
  const state: PartialState = {
    entities: {
      general: { dataRetentionPolicy: { message_deletion_enabled: true, message_retention_cutoff: 999 } },
      posts: { posts: data.posts, postsInChannel: { chat: [{ order: data.order, recent: true }] } },
    },
    views: { team: JSON.parse('{"lastChannelForTeam":{"team":"chat"}}') },
  };
  const { entities } = cleanUpState(state);
  expect(entities?.posts?.postsInChannel?.chat?.[0]?.order).toEqual(['chat0', 'chat1']);
  expect(Object.keys(entities?.posts?.posts ?? {})).toEqual(['chat0', 'chat1']);
});

test('a reset keeps the session and drops the rest', async () => {
  const { store, state } = await start(createDisk());
  dispatchPart(store, { type: 'RECEIVED_ME', data: { id: 'anna', locale: 'en' } });
  dispatchPart(store, { type: 'RECEIVED_PROFILE', data: { id: 'ben' } });
  store.dispatch({ type: 'SELECT_TEAM', data: 'team' });
  load(store, 'chat', 3);
  store.dispatch({ type: 'offline_store_purge', state: getStateForReset(initialState, store.getState()) });
  const next = store.getState();
  expect(Object.keys(next.entities.users.profiles)).toEqual(['anna']);
  expect([next.entities.teams.currentTeamId, next.entities.posts, next.views.root.hydrationComplete]).toEqual([
    'team',
    state.entities.posts,
    true,
  ]);
});

test('a refused request of an asynchronous action becomes its result, another error stays one', async () => {
  const { store } = await start(createDisk());
  expect(StoreHolder.store).toBe(store);
  const refused = Object.assign(new Error('no'), { url: '/users' });
  await expect(store.dispatch(() => Promise.reject(refused))).resolves.toEqual({ error: refused });
  await expect(store.dispatch(() => Promise.reject(new Error('a bug')))).rejects.toThrow('a bug');
});
