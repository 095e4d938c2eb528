import { type Browser, type CDPSession, chromium, type Page } from 'playwright-core';
import { signIn } from '../../e2e/helpers';
import { sid } from '../../server/ids';
import { startServer, type TestServer } from '../../server/test-client';
import { build, getFirstLoad } from '../lib/build.mjs';
import { bundle } from '../lib/bundle.mjs';
import { findChromium } from '../lib/install.mjs';
import { addMeter, pressToFrame, scroll, toFrame, typing } from './app/meter';

const WINDOW = { viewport: { width: 390, height: 844 }, locale: 'en-US' };
const LONG = { id: sid('chan', 'commons samples'), name: 'Samples' };
const BUSY = { id: sid('chan', 'commons random'), name: 'Random' };
const ROUNDS = 5;
const SLOWNESS = 4;
const UNREAD = 100;
const PEOPLE = 10_000;

const median = (times: number[]): number => times.sort((a, b) => a - b)[times.length >> 1] ?? Number.NaN;
const seen = (page: Page, testId: string) => page.getByTestId(testId).filter({ visible: true }).last();

async function openApp(page: Page, url: string): Promise<void> {
  await addMeter(page);
  await page.goto(url);
  await signIn(page);
  await page.waitForFunction(
    (id) => Boolean(globalThis.appTesting?.store.getState().entities.channels.channels[id]),
    LONG.id,
  );
}

/** As if somebody had read back that far. */
const loadPosts = (page: Page, channelId: string) =>
  page.evaluate((id) => {
    const app = globalThis.appTesting;
    return app?.store.dispatch(app.actions.posts.getPosts(id, 0, 6000));
  }, channelId);

async function timeStart(page: Page): Promise<number> {
  const times = [];
  for (let round = 0; round < ROUNDS; round++) {
    await page.waitForTimeout(1500);
    await page.reload({ waitUntil: 'commit' });
    times.push(await toFrame(page, '[data-testid^=bulletin-]'));
  }
  return median(times);
}

async function openChannel(page: Page, name: string): Promise<number> {
  await page.waitForTimeout(1000);
  const row = page.getByTestId('conversations').getByText(name, { exact: true }).first();
  return pressToFrame(page, '[data-testid=post-list] [data-testid=post]', () => row.click());
}

const back = (page: Page) => seen(page, 'back').click();

const write = (server: TestServer, count: number) =>
  Promise.all(
    Array.from({ length: count }, (_, index) =>
      server.as('ben', 'POST', '/posts', { channel_id: BUSY.id, message: `News ${index}, and what I think of it` }),
    ),
  );

async function timeOpening(page: Page, server: TestServer): Promise<{ read: number; unread: number }> {
  const read = [];
  const unread = [];
  await openChannel(page, BUSY.name);
  await back(page);
  for (let round = 0; round < ROUNDS; round++) {
    read.push(await openChannel(page, LONG.name));
    await back(page);
    await page.waitForTimeout(500);
    await write(server, UNREAD);
    unread.push(await openChannel(page, BUSY.name));
    await back(page);
  }
  return { read: median(read.slice(1)), unread: median(unread) };
}

async function timeSending(page: Page): Promise<number> {
  const times = [];
  for (let round = 0; round < ROUNDS; round++) {
    const text = `Sent ${Date.now()}`;
    await seen(page, 'message-input').fill(text);
    await page.waitForTimeout(500);
    times.push(await pressToFrame(page, text, () => seen(page, 'send-message').click()));
  }
  return median(times);
}

/** Somebody types quickly, first alone and then while others write all the time. */
async function timeTyping(page: Page, server: TestServer) {
  const input = seen(page, 'message-input');
  const type = async () => {
    await input.fill('');
    return typing(page, () => input.pressSequentially('What do you think about that?', { delay: 100, timeout: 0 }));
  };
  const quiet = await type();
  const arriving = setInterval(() => void write(server, 5).catch(console.error), 100);
  // A page that does not keep up shows it in the times, and gets to its end all the same.
  setTimeout(() => clearInterval(arriving), 5000);
  await page.waitForTimeout(1000);
  const busy = await type();
  await input.fill('', { timeout: 0 });
  return { quiet, busy };
}

type Figures = Record<string, string>;

/** What a person with a slow phone should feel. */
const AIMS: Figures = {
  'from the tap on a stored channel to its posts': '100 ms',
  'from the tap on "send" to the message in the list': 'a quarter more than in the bare list',
  'the same while 50 posts a second arrive': '95 of 100 within 50 ms',
};

const inMilliseconds = (time: number) => `${time.toFixed(time < 20 ? 1 : 0)} ms`;

async function measure(page: Page, devTools: CDPSession, server: TestServer): Promise<Figures> {
  const start = await timeStart(page);
  await seen(page, 'open-chat').click();
  const opening = await timeOpening(page, server);
  await openChannel(page, BUSY.name);
  const sending = await timeSending(page);
  const { quiet, busy } = await timeTyping(page, server);
  await page.waitForTimeout(3000);
  await back(page);
  await openChannel(page, LONG.name);
  const mixed = await scroll(page, devTools);
  await back(page);
  await loadPosts(page, LONG.id);
  await openChannel(page, LONG.name);
  const scrolled = await scroll(page, devTools);
  return {
    'from page load to the stored cards of the board': inMilliseconds(start),
    'from the tap on a stored channel to its posts': inMilliseconds(opening.read),
    [`the same with ${UNREAD} unread`]: inMilliseconds(opening.unread),
    'from the tap on "send" to the message in the list': inMilliseconds(sending),
    'scrolling a message of every kind, 95 of 100 frames within': inMilliseconds(mixed.slow),
    'scrolling 5000 posts, median frame': inMilliseconds(scrolled.median),
    'scrolling 5000 posts, 95 of 100 frames within': inMilliseconds(scrolled.slow),
    'scrolling 5000 posts, frames with nothing in the middle': `${scrolled.blanks} of ${scrolled.frames}`,
    'scrolling 5000 posts, rows mounted at most': String(scrolled.rows),
    'from a key to its letter, in a quiet channel': `${inMilliseconds(quiet.median)}, 95 of 100 within ${inMilliseconds(quiet.slow)}`,
    'the same while 50 posts a second arrive': `${inMilliseconds(busy.median)}, 95 of 100 within ${inMilliseconds(busy.slow)}`,
  };
}

/** Somebody is mentioned in the open channel, which has that many members. */
async function measureMentioning(page: Page): Promise<Figures> {
  await page.evaluate(
    ([count, id]) => {
      const data = Array.from({ length: count }, (_, index) => {
        const username = `person${index}`;
        return { id: username, username, first_name: 'Kim', last_name: `Number ${index}`, delete_at: 0 };
      });
      const store: { dispatch(action: object): unknown } | undefined = globalThis.appTesting?.store;
      store?.dispatch({ type: 'RECEIVED_PROFILES_LIST', data });
      store?.dispatch({ type: 'RECEIVED_PROFILES_LIST_IN_CHANNEL', id, data });
    },
    [PEOPLE, LONG.id] as const,
  );
  await page.waitForTimeout(2000);
  const input = seen(page, 'message-input');
  const times = await typing(page, () => input.pressSequentially('Ask @person12 or @kim', { delay: 100, timeout: 0 }));
  await input.fill('', { timeout: 0 });
  return {
    [`from a key to its letter in a name, with ${PEOPLE} people to suggest`]: `${inMilliseconds(times.median)}, 95 of 100 within ${inMilliseconds(times.slow)}`,
  };
}

/** The limit that the toolkit sets for a message that is sent: a new row in a list of plain ones. */
async function measureBareList(browser: Browser, slowness: number): Promise<Figures> {
  const page = await browser.newPage(WINDOW);
  await addMeter(page);
  await page.goto('about:blank');
  await page.addScriptTag({ content: await bundle('scripts/bench/app/bare-list.tsx', 'bareList') });
  await page.evaluate('bareList.show()');
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: slowness });
  const times = [];
  for (let round = 0; round < ROUNDS; round++) {
    await page.waitForTimeout(500);
    times.push(await pressToFrame(page, `Sent ${round}`, () => seen(page, 'send-message').click()));
  }
  await page.close();
  return { 'from a press to a new row in a bare list of 30': inMilliseconds(median(times)) };
}

/** What a person feels in the whole app, with an account of 10000 posts; then again on a processor 4 times as slow. */
export async function run(): Promise<{ name: string; value: string }[]> {
  const folder = process.env.BREVLO_WEB ?? (await build('web'));
  const server = await startServer(folder);
  const browser = await chromium.launch({ executablePath: findChromium() });
  try {
    await server.fill({ posts: 5000, in: LONG.id });
    await server.fill({ posts: 3000, in: BUSY.id });
    await server.fill({ posts: 2000, in: sid('chan', 'commons pay') });
    const page = await browser.newPage(WINDOW);
    const devTools = await page.context().newCDPSession(page);
    await openApp(page, server.url);
    // A page that does not keep up must not keep the other measurements from being printed.
    const attempt = (what: typeof measure) =>
      what(page, devTools, server).catch((error): Figures => {
        console.error(error);
        return {};
      });
    const bareList = await measureBareList(browser, 1);
    const slowBareList = await measureBareList(browser, SLOWNESS);
    const fast = { ...(await attempt(measure)), ...bareList };
    await devTools.send('Emulation.setCPUThrottlingRate', { rate: SLOWNESS });
    const slow = { ...(await attempt(measure)), ...slowBareList };
    // So many people stay in the store and would slow down the rest.
    Object.assign(slow, await attempt(measureMentioning));
    await devTools.send('Emulation.setCPUThrottlingRate', { rate: 1 });
    Object.assign(fast, await attempt(measureMentioning));
    return [
      { name: 'first part of the build, compressed', value: `${(getFirstLoad(folder) / 1000).toFixed(0)} KB` },
      ...Object.entries(fast).map(([name, value]) => ({
        name,
        value: `${value} | slowed: ${slow[name] ?? 'not finished'}${AIMS[name] ? ` | aim: ${AIMS[name]}` : ''}`,
      })),
    ];
  } finally {
    await browser.close();
    await server.stop();
  }
}
