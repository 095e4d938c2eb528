import { chromium, type Page } from 'playwright-core';
import { sid } from '../../server/ids';
import { PASSWORD } from '../../server/seed/texts';
import { startServer } from '../../server/test-client';
import { build } from '../lib/build.mjs';
import { findChromium } from '../lib/install.mjs';

const LONG = sid('chan', 'commons samples');
const SHORT = sid('chan', 'commons general');
const SWITCHES = 11;

async function openApp(page: Page, url: string): Promise<void> {
  // The functions below are compiled with calls of this helper, which the page lacks.
  await page.addInitScript('globalThis.__name = (value) => value');
  await page.goto(url);
  await page.waitForFunction(
    () => 'appTesting' in globalThis && (globalThis.platformTesting?.navigation?.ids().length ?? 0) > 0,
  );
  await page.evaluate((password) => globalThis.appTesting?.signIn('anna', password), PASSWORD);
  await page.waitForFunction(
    (id) => Boolean(globalThis.appTesting?.store.getState().entities.channels.channels[id]),
    LONG,
  );
  await page.evaluate(async (id) => {
    const app = globalThis.appTesting;
    await app?.store.dispatch(app.actions.postViews.getPosts(id, 0, 6000));
    await app?.store.dispatch(app.actions.channelViews.handleSelectChannel(id));
    await globalThis.platformTesting?.navigation?.open('Channel');
  }, LONG);
  await page.getByTestId('post-list').filter({ visible: true }).waitFor();
}

/** From the choice of a channel whose posts are stored to the first frame with them, the median of several. */
const timeSwitches = (page: Page): Promise<number> =>
  page.evaluate(
    async ([ids, count]) => {
      const app = globalThis.appTesting;
      const times: number[] = [];
      for (let round = 0; round < count; round++) {
        const before = [...document.querySelectorAll('[data-testid=post-list]')].at(-1);
        const start = performance.now();
        void app?.store.dispatch(app.actions.channelViews.handleSelectChannel(ids[round % 2] ?? ''));
        while (before?.isConnected || !document.querySelector('[data-testid=post]')) {
          await new Promise((resolve) => setTimeout(resolve, 0));
        }
        await new Promise(requestAnimationFrame);
        times.push(performance.now() - start);
        await new Promise((resolve) => setTimeout(resolve, 1000));
      }
      return times.sort((a, b) => a - b)[count >> 1] ?? 0;
    },
    [[SHORT, LONG], SWITCHES] as const,
  );

/** Scrolls three screens a second and more, and looks at each frame. */
async function scroll(page: Page): Promise<{ median: number; slow: number; blanks: number; rows: number }> {
  const result = page.evaluate(async () => {
    const list = [...document.querySelectorAll('[data-testid=post-list]')].at(-1);
    const { x, y, width, height } = list?.getBoundingClientRect() ?? new DOMRect();
    const frames: number[] = [];
    let [blanks, rows, last] = [0, 0, performance.now()];
    const end = last + 5000;
    while (last < end) {
      await new Promise(requestAnimationFrame);
      const now = performance.now();
      frames.push(now - last);
      last = now;
      const middle = document.elementFromPoint(x + width / 2, y + height / 2);
      if (middle === list || middle === list?.firstElementChild) blanks++;
      if (frames.length % 10 === 0) rows = Math.max(rows, document.querySelectorAll('[data-testid=post]').length);
    }
    frames.sort((a, b) => a - b);
    return {
      median: frames[frames.length >> 1] ?? 0,
      slow: frames[Math.floor(frames.length * 0.95)] ?? 0,
      blanks,
      rows,
    };
  });
  const devTools = await page.context().newCDPSession(page);
  const gesture = { x: 195, y: 400, yDistance: 13_000, speed: 2600, gestureSourceType: 'mouse' } as const;
  await devTools.send('Input.synthesizeScrollGesture', gesture);
  return result;
}

/** A channel with 5000 posts in the whole app. */
export async function run(): Promise<{ name: string; value: string }[]> {
  const server = await startServer(await build('web'));
  const browser = await chromium.launch({ executablePath: findChromium() });
  try {
    await server.fill({ posts: 5000, in: LONG });
    const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
    await openApp(page, server.url);
    const opening = await timeSwitches(page);
    await page.evaluate((id) => {
      const app = globalThis.appTesting;
      return app?.store.dispatch(app.actions.channelViews.handleSelectChannel(id));
    }, LONG);
    await page.waitForTimeout(1000);
    const { median, slow, blanks, rows } = await scroll(page);
    return [
      { name: 'a stored channel, from its choice to its first frame', value: `${opening.toFixed(0)} ms` },
      { name: 'scrolling 5000 posts, median frame', value: `${median.toFixed(1)} ms` },
      { name: 'scrolling 5000 posts, 95 of 100 frames within', value: `${slow.toFixed(1)} ms` },
      { name: 'scrolling 5000 posts, frames with nothing in the middle', value: String(blanks) },
      { name: 'scrolling 5000 posts, rows mounted at most', value: String(rows) },
    ];
  } finally {
    await browser.close();
    await server.stop();
  }
}
