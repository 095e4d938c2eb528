import { AT_REST, fling, follow, getNextPage, pinch, settle } from '@/posts/viewer/pager/movement';

const drawn = { width: 400, height: 300 };
const middle = { x: 0, y: 0 };

test('what lies under the fingers stays under them, and a pinch settles between 1 and 3 times', () => {
  const corner = { x: 100, y: -50 };
  const twice = pinch(AT_REST, corner, corner, 2);
  expect(twice).toEqual({ scale: 2, x: -100, y: 50 });
  // The fingers move on while they spread: the same spot of the picture follows them.
  expect(pinch(twice, corner, { x: 120, y: -50 }, 1)).toEqual({ scale: 2, x: -80, y: 50 });

  expect(settle(pinch(AT_REST, corner, corner, 4), corner, drawn)).toEqual({ scale: 3, x: -200, y: 100 });
  expect(settle(pinch(AT_REST, corner, corner, 0.5), corner, drawn)).toEqual(AT_REST);
});

test('a flung picture runs on, but not past its edges', () => {
  const large = { scale: 3, x: 0, y: 0 };
  expect(fling(large, { x: 0.7, y: 0 }, drawn).x).toBeCloseTo(100);
  expect(fling(large, { x: -9, y: 9 }, drawn)).toEqual({ scale: 3, x: -400, y: 300 });
  expect(settle({ scale: 1, x: 30, y: 30 }, middle, drawn)).toEqual(AT_REST);
});

test.each([
  ['a slow drag over less than half of the page', 1, -150, 0, 1],
  ['a slow drag over more than half', 1, -250, 0, 2],
  ['a quick short swipe', 1, 60, 1, 0],
  ['the quickest swipe turns one page', 1, -390, -9, 2],
  ['before the first page', 0, 300, 2, 0],
  ['after the last page', 3, -300, -2, 3],
])('%s', (_, page, moved, speed, next) => {
  expect(getNextPage({ page, count: 4, width: 400 }, moved, speed)).toBe(next);
});

test('pages follow the finger sideways until it goes far up or down', () => {
  expect(follow({ x: 50, y: 30 }, true)).toEqual({ x: 50, y: 0 });
  expect(follow({ x: 50, y: 90 }, true)).toEqual({ x: 0, y: 90 });
  expect(follow({ x: 30, y: 60 }, false)).toEqual({ x: 0, y: 60 });
});
