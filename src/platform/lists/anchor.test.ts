import { keepAnchor, type Maintain } from './anchor.web';

/** Rows of 50 points under each other: the page of the unit tests lays nothing out. */
function makeList(count: number) {
  const scroller = document.createElement('div');
  Object.defineProperty(scroller, 'clientHeight', { value: 300 });
  const content = scroller.appendChild(document.createElement('div'));
  const addBefore = (rows: number, place = 0) => {
    for (let index = 0; index < rows; index += 1) {
      const row = document.createElement('div');
      Object.defineProperty(row, 'offsetHeight', { value: 50 });
      Object.defineProperty(row, 'offsetTop', { get: () => [...content.children].indexOf(row) * 50 });
      content.insertBefore(row, content.children[place] ?? null);
    }
  };
  addBefore(count);
  document.body.append(scroller);
  return { scroller, addBefore };
}

beforeAll(() => {
  globalThis.ResizeObserver = class {
    observe() {}
    unobserve() {}
    disconnect() {}
  };
});

test('rows that come before the visible ones do not move them, unless the list stands at its start', async () => {
  const cases: [Maintain | undefined, number, number][] = [
    [{ minIndexForVisible: 0 }, 120, 220],
    [{ minIndexForVisible: 0 }, 0, 100],
    [{ minIndexForVisible: 0, autoscrollToTopThreshold: 60 }, 40, 0],
    [{ minIndexForVisible: 0, autoscrollToTopThreshold: 60 }, 120, 220],
    [undefined, 120, 120],
  ];
  for (const [maintain, before, after] of cases) {
    const { scroller, addBefore } = makeList(20);
    const release = keepAnchor(scroller, () => maintain);
    scroller.scrollTop = before;
    scroller.dispatchEvent(new Event('scroll'));
    addBefore(2);
    await Promise.resolve();
    expect([maintain, before, scroller.scrollTop]).toEqual([maintain, before, after]);
    release();
  }
});

test('a list that was just scrolled by the app stays where it was sent', async () => {
  const { scroller, addBefore } = makeList(20);
  const release = keepAnchor(scroller, () => ({ minIndexForVisible: 0 }));
  scroller.scrollTop = 400;
  addBefore(2);
  await Promise.resolve();
  expect(scroller.scrollTop).toBe(500);
  release();
});

test('where only rows in front are in sight, what comes behind them moves nothing', async () => {
  const { scroller, addBefore } = makeList(20);
  const release = keepAnchor(scroller, () => ({ minIndexForVisible: 15 }));
  scroller.scrollTop = 120;
  scroller.dispatchEvent(new Event('scroll'));
  addBefore(2, 15);
  await Promise.resolve();
  expect(scroller.scrollTop).toBe(120);
  release();
});
