import type { CDPSession, Page } from 'playwright-core';

type Meter = {
  /** Resolves with the time of the first frame that was painted with such an element, or with a text. */
  painted(wanted: string): Promise<number>;
  presses: number[];
  keys: number[];
};

const LIMIT = 15_000;

declare global {
  var meter: Meter;
}

/** Puts what measures into each page that is opened, before the app. */
export async function addMeter(page: Page): Promise<void> {
  // tsx wraps named functions in this helper, which the page does not have.
  await page.addInitScript('globalThis.__name = (value) => value');
  await page.addInitScript((LIMIT) => {
    const isShown = (element: Element | null | undefined) =>
      element?.checkVisibility({ visibilityProperty: true, opacityProperty: true }) ?? false;
    const has = (wanted: string) =>
      wanted.startsWith('[')
        ? [...document.querySelectorAll(wanted)].some(isShown)
        : [...document.querySelectorAll('[data-testid=post-list] [data-testid=post]')].some((row) =>
            row.textContent?.includes(wanted),
          );
    /** A task of the highest priority from a frame's callback comes right after its painting, before all that waits. */
    const afterPainting = () =>
      new Promise<number>((resolve) => {
        requestAnimationFrame(() => {
          void scheduler.postTask(() => resolve(performance.now()), { priority: 'user-blocking' });
        });
      });
    const meter: Meter = {
      presses: [],
      keys: [],
      async painted(wanted) {
        const end = performance.now() + LIMIT;
        while (performance.now() < end) {
          const time = await afterPainting();
          if (has(wanted)) return time;
        }
        throw new Error(`"${wanted}" has not shown.`);
      },
    };
    addEventListener('pointerup', ({ timeStamp }) => meter.presses.push(timeStamp), true);
    addEventListener(
      'keydown',
      ({ timeStamp }) => void afterPainting().then((time) => meter.keys.push(time - timeStamp)),
      true,
    );
    globalThis.meter = meter;
  }, LIMIT);
}

/** From the start of the page. */
export const toFrame = (page: Page, wanted: string): Promise<number> =>
  page.evaluate((text) => globalThis.meter.painted(text), wanted);

/** From the end of a press to the first frame with what it brings. */
export async function pressToFrame(page: Page, wanted: string, press: () => Promise<void>): Promise<number> {
  const painted = page.evaluate(async (text) => {
    const time = await globalThis.meter.painted(text);
    return time - (globalThis.meter.presses.at(-1) ?? Number.NaN);
  }, wanted);
  await press();
  return painted;
}

function middle(times: number[]): { median: number; slow: number } {
  times.sort((a, b) => a - b);
  return { median: times[times.length >> 1] ?? Number.NaN, slow: times[Math.floor(times.length * 0.95)] ?? Number.NaN };
}

/** From each key to the frame with its letter. */
export async function typing(page: Page, type: () => Promise<void>): Promise<{ median: number; slow: number }> {
  await page.evaluate(() => {
    globalThis.meter.keys = [];
  });
  await type();
  return middle(await page.evaluate(() => globalThis.meter.keys));
}

/** Scrolls three screens a second and more, and looks at each frame. */
export async function scroll(page: Page, devTools: CDPSession) {
  const result = page.evaluate(async () => {
    const list = [...document.querySelectorAll('[data-testid=post-list]')].at(-1);
    const { x, y, width, height } = list?.getBoundingClientRect() ?? new DOMRect();
    const times: number[] = [];
    let [blanks, rows, last] = [0, 0, performance.now()];
    const end = last + 5000;
    while (last < end) {
      const now = await new Promise(requestAnimationFrame);
      times.push(now - last);
      last = now;
      const center = document.elementFromPoint(x + width / 2, y + height / 2);
      if (center === list || center === list?.firstElementChild) blanks++;
      if (times.length % 10 === 0) rows = Math.max(rows, document.querySelectorAll('[data-testid=post]').length);
    }
    return { times, blanks, rows };
  });
  const gesture = { x: 195, y: 400, yDistance: 13_000, speed: 2600, gestureSourceType: 'mouse' } as const;
  await devTools.send('Input.synthesizeScrollGesture', gesture);
  const { times, blanks, rows } = await result;
  return { ...middle(times.slice(1)), frames: times.length, blanks, rows };
}
