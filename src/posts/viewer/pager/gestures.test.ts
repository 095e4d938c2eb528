import { makeGestures } from '@/posts/viewer/pager/gestures';

/** The speed of two fingers that swipe twice, the second time while the first swipe still dies away. */
const speedAt = (time: number): number =>
  [0, 600].reduce((sum, start) => sum + (time < start ? 0 : 3 * Math.exp((start - time) / 120)), 0);

test.each([
  ['at rest', [8]],
  ['that is busy now and then', [8, 8, 8, 90, 8, 8]],
  ['that hears of the wheel unevenly', [2, 14]],
])('on a page %s each swipe over a touchpad turns one picture', (_page, pauses) => {
  const pages = [0];
  const nothing = () => {};
  const { handleWheel } = makeGestures(() => ({
    page: pages.at(-1) ?? 0,
    count: 9,
    width: 390,
    height: 844,
    picture: null,
    closeDistance: 100,
    onTurn: (page) => pages.push(page),
    onClose: nothing,
    onTap: nothing,
    onDragged: nothing,
  }));
  let time = 1000;
  for (let turn = 0; time < 2500; turn++) {
    const pause = pauses[turn % pauses.length] ?? 0;
    time += pause;
    const x = Math.round(speedAt(time - 1000) * pause);
    handleWheel({ x, y: 0, at: { x: 0, y: 0 }, isPinch: false, time });
  }
  expect(pages).toEqual([0, 1, 2]);
});
