import type { JSHandle, Page } from '@playwright/test';
import { chromium } from 'playwright-core';
import { openChannel, seen, signIn } from '../../e2e/helpers';
import { sid } from '../../server/ids';
import { startServer, type TestServer } from '../../server/test-client';
import type { AppStore } from '../../src/common/store-holder';
import type { StorageModule } from '../../src/platform/storage/types';
import { build } from '../lib/build.mjs';
import { findChromium } from '../lib/install.mjs';

/** Its actions carry only what the measurements need. */
type Testing = { store: { dispatch(action: object): unknown; getState: AppStore['getState'] } };

const POSTS = 10_000;
const USERS = 2_000;
const CHANNELS = 300;

async function open(page: Page): Promise<JSHandle<Testing>> {
  await page.waitForFunction('globalThis.appTesting?.store.getState().views.root.hydrationComplete');
  return page.evaluateHandle('appTesting');
}

/** Fills the store as a busy account does over time, in pages as the server sends them. */
function reduce(testing: JSHandle<Testing>) {
  return testing.evaluate(
    ({ store }, { posts, users, channels }) => {
      const id = (kind: string, index: number) => `${kind}${index}`.padEnd(26, 'x');
      const person = (index: number) => ({
        id: id('user', index),
        username: `person.${index}`,
        email: `person.${index}@company.example`,
        first_name: 'Some',
        last_name: 'Body',
        roles: 'system_user',
        locale: 'en',
        notify_props: { channel: 'true', comments: 'any', desktop: 'all', mention_keys: 'some,body', push: 'mention' },
        update_at: 1,
      });
      const post = (index: number) => ({
        id: id('post', index),
        pending_post_id: '',
        channel_id: id('channel', Math.floor(index / 60) % channels),
        user_id: id('user', index % users),
        root_id: index % 5 ? '' : id('post', index - 4),
        type: '',
        message: `Message ${index}, about as long as people write when they talk about work with each other.`,
        props: {},
        create_at: index + 1,
        update_at: index + 1,
        delete_at: 0,
        reply_count: 0,
        metadata: {},
      });
      const people = Array.from({ length: users }, (_, index) => person(index));
      store.dispatch({ type: 'RECEIVED_PROFILES_LIST', data: people });
      for (let index = 0; index < channels; index++) {
        const channel = { id: id('channel', index), team_id: 'team', type: 'O', display_name: `Channel ${index}` };
        store.dispatch({ type: 'RECEIVED_CHANNEL', data: channel });
        store.dispatch({ type: 'SELECT_CHANNEL', data: channel.id, extra: { channel, member: {}, teamId: 'team' } });
        const members = people.slice(index, index + 100);
        store.dispatch({ type: 'RECEIVED_PROFILES_LIST_IN_CHANNEL', id: channel.id, data: members });
      }

      const pages = Array.from({ length: Math.ceil(posts / 60) }, (_, page) => {
        const list = Array.from({ length: Math.min(60, posts - page * 60) }, (_, index) => post(page * 60 + index));
        const data = {
          order: list.map((one) => one.id).reverse(),
          posts: Object.fromEntries(list.map((one) => [one.id, one])),
        };
        return { channelId: list[0]?.channel_id, data };
      });
      const start = performance.now();
      for (const { channelId, data } of pages) {
        const payload = [
          { type: 'RECEIVED_POSTS', data },
          { type: 'RECEIVED_POSTS_IN_CHANNEL', channelId, data, recent: true, oldest: false },
        ];
        store.dispatch({ type: 'PAGE', meta: { batch: true }, payload });
      }
      const filled = performance.now();
      for (let index = 0; index < 100; index++) {
        store.dispatch({ type: 'RECEIVED_NEW_POST', data: post(posts + index) });
      }
      return { pages: filled - start, event: (performance.now() - filled) / 100 };
    },
    { posts: POSTS, users: USERS, channels: CHANNELS },
  );
}

/** Writes all that is stored once more, under a name of its own, and watches how long the page stands still. */
function write(storage: JSHandle<StorageModule>) {
  return storage.evaluate(async ({ openSecureStore }) => {
    const store = await openSecureStore();
    const value = await store.getMap('root');
    if (!value) throw new Error('Nothing was stored.');
    const clock = new MessageChannel();
    let last = performance.now();
    let pause = 0;
    clock.port1.onmessage = () => {
      pause = Math.max(pause, performance.now() - last);
      last = performance.now();
      clock.port2.postMessage(null);
    };
    clock.port2.postMessage(null);
    const start = performance.now();
    await store.setMap('bench', value);
    const time = performance.now() - start;
    clock.port1.close();
    await store.removeItem('bench');
    return { time, pause };
  });
}

async function restore(page: Page, testing: JSHandle<Testing>): Promise<number> {
  const storage: JSHandle<StorageModule> = await page.evaluateHandle('platformTesting.storage');
  return testing.evaluate(async ({ store }, { openSecureStore }) => {
    const disk = await openSecureStore();
    const start = performance.now();
    store.dispatch({ type: 'persist/REHYDRATE', payload: await disk.getMap('root') });
    return performance.now() - start;
  }, storage);
}

/** What the page works for each message that somebody writes elsewhere: the store, its readers and the drawing. */
function liveCost(testing: JSHandle<Testing>, channelId: string): Promise<number> {
  return testing.evaluate(async ({ store }, id) => {
    const times = [];
    const { posts } = store.getState().entities.posts;
    const like = Object.values(posts).find((post) => post.channel_id === id);
    for (let round = 0; round < 60; round++) {
      const post = {
        ...like,
        id: `live${round}`.padEnd(26, 'x'),
        root_id: '',
        create_at: Date.now(),
        update_at: Date.now(),
      };
      const data = { channelId: id, teamId: '', amount: 1 };
      const payload = [
        { type: 'RECEIVED_NEW_POST', data: post },
        { type: 'INCREMENT_TOTAL_MSG_COUNT', data },
        { type: 'INCREMENT_UNREAD_MSG_COUNT', data },
      ];
      const start = performance.now();
      store.dispatch({ type: 'BATCH_WS_NEW_POST', meta: { batch: true }, payload });
      // What has to be drawn anew is drawn before the next task.
      for (let turn = 0; turn < 10; turn++) await null;
      times.push(performance.now() - start);
      await new Promise((resolve) => setTimeout(resolve, 50));
    }
    // The quicker ones tell what the work itself takes, whatever else the machine does.
    return times.sort((a, b) => a - b)[times.length >> 3] ?? Number.NaN;
  }, channelId);
}

/** The same in the running app, with the board and then a conversation on screen. */
async function timeLivePosts(page: Page, server: TestServer): Promise<{ board: number; chat: number }> {
  const [long, busy] = [sid('chan', 'commons samples'), sid('chan', 'commons random')];
  await server.fill({ posts: POSTS / 2, in: long });
  await server.fill({ posts: POSTS / 2, in: busy });
  await page.goto(server.url);
  await signIn(page);
  await page.waitForFunction(
    (id) => Boolean(globalThis.appTesting?.store.getState().entities.channels.channels[id]),
    long,
  );
  await page.evaluate(
    ([ids, count]) => {
      const app = globalThis.appTesting;
      return Promise.all(ids.map((id) => app?.store.dispatch(app.actions.posts.getPosts(id, 0, count))));
    },
    [[long, busy], POSTS] as const,
  );
  await page.waitForTimeout(2000);
  const testing = await open(page);
  const board = await liveCost(testing, busy);
  await openChannel(page, 'General');
  await seen(page, 'post').first().waitFor();
  await page.waitForTimeout(2000);
  return { board, chat: await liveCost(testing, busy) };
}

const inMilliseconds = (time: number) => `${time.toFixed(1)} ms`;

/** The store of an account with many posts, people and channels, in the real app and browser. */
export async function run(): Promise<{ name: string; value: string }[]> {
  const server = await startServer(process.env.BREVLO_WEB ?? (await build('web')));
  const browser = await chromium.launch({ executablePath: findChromium() });
  try {
    const page = await browser.newPage();
    // tsx wraps named functions in this helper, which the page does not have.
    await page.addInitScript('globalThis.__name = (value) => value');
    await page.goto(server.url);
    const reduced = await reduce(await open(page));
    await page.waitForTimeout(2000);
    const storage: JSHandle<StorageModule> = await page.evaluateHandle('platformTesting.storage');
    const written = await write(storage);
    await page.reload();
    const restored = await restore(page, await open(page));
    const other = await browser.newContext({ viewport: { width: 390, height: 844 }, locale: 'en-US' });
    const live = await timeLivePosts(await other.newPage(), server);
    return [
      { name: `reduce ${POSTS} incoming posts, in pages of 60`, value: inMilliseconds(reduced.pages) },
      { name: 'reduce one more post beside them', value: inMilliseconds(reduced.event) },
      { name: 'write that store as a whole', value: inMilliseconds(written.time) },
      { name: 'longest pause of the page meanwhile', value: inMilliseconds(written.pause) },
      { name: 'restore it', value: inMilliseconds(restored) },
      { name: `a live post beside ${POSTS}, on the board`, value: inMilliseconds(live.board) },
      { name: 'the same in a chat', value: inMilliseconds(live.chat) },
    ];
  } finally {
    await browser.close();
    await server.stop();
  }
}
