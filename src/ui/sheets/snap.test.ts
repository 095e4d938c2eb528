import { getInitialPosition, getSnapPoints, getTarget, type SnapPoints } from '@/ui/sheets/snap';

test.each([
  [1, 0, 0],
  [0.5, 0, 380],
  [0.333, 0, 507],
  [200, 0, 560],
  [-200, 0, 560],
  [0.5, 40, 400],
])('a panel that opens at %p below a status bar of %p has its middle at %p', (initialPosition, topInset, middle) => {
  const size = { containerHeight: 800, topInset, marginFromTop: 44, headerHeight: 40, initialPosition };
  expect(getSnapPoints(size)).toEqual([44 + topInset, middle, 800]);
});

const POINTS: SnapPoints = [44, 400, 800];

test.each([
  ['a short drag returns', 400, 49, true, 400],
  ['a drag up opens', 400, -60, true, 44],
  ['a drag from the top stops in the middle', 44, 200, true, 400],
  ['a long drag from the top closes', 44, 500, true, 800],
  ['without a middle any drag down closes', 400, 1, false, 800],
  ['without a middle a drag up opens', 400, -1, false, 44],
  ['a long drag up opens too', 400, -380, true, 44],
])('%s', (_, lastSnap, translation, allowStayMiddle, target) => {
  const drag = { translation, released: lastSnap + translation, lastSnap, allowStayMiddle };
  expect(getTarget(POINTS, drag)).toBe(target);
});

test('a panel without a margin opens to the top of its container', () => {
  const drag = { translation: -60, released: 340, lastSnap: 400, allowStayMiddle: true };
  expect(getTarget([0, 400, 800], drag)).toBe(0);
});

test('a long list of options opens with its last row cut through', () => {
  expect(getInitialPosition(800, 300)).toBe(500);
  expect(getInitialPosition(800, 50)).toBe(594.5);
  expect(getInitialPosition(800, -100)).toBe(579.5);
});
