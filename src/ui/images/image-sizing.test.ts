import { Dimensions } from 'react-native';
import {
  calculateBulletinDimensions,
  calculateBulletinImageDimensions,
  calculateDimensions,
  getViewPortWidth,
  isGifTooLarge,
  type MaybeSize,
} from '@/ui/images/image-sizing';

const rounded = ({ width, height }: MaybeSize) => [width, height].map((side) => side && Math.round(side * 100) / 100);

test.each<[string, [number, number], [number, number?], (number | null)[]]>([
  ['wider than the view', [1000, 500], [300], [300, 150]],
  ['tiny', [20, 20], [300], [50, 50]],
  ['a long strip', [300, 2000], [300], [52.5, 350]],
  ['too flat to grow', [400, 10], [300], [300, 7.5]],
  ['flat, and may grow', [100, 25], [300], [200, 50]],
  ['in a low view', [100, 300], [300, 200], [66.67, 200]],
  ['in a high view', [100, 400], [300, 500], [100, 400]],
  ['higher than a high view', [100, 1000], [300, 500], [50, 500]],
  ['of unknown size', [0, 300], [300], [null, null]],
])('a picture %s', (_, [width, height], view, expected) => {
  expect(rounded(calculateDimensions(height, width, ...view))).toEqual(expected);
});

test('bulletins take the whole width', () => {
  expect(calculateBulletinDimensions(360)).toEqual({ width: 360, height: 240 });
  expect(calculateBulletinImageDimensions(500, 1000, 360)).toEqual({ width: 360, height: 180 });
});

test('the room for pictures follows the smaller side of the window', () => {
  jest.spyOn(Dimensions, 'get').mockReturnValue({ width: 731, height: 411, scale: 1, fontScale: 1 });
  expect([getViewPortWidth(false, false), getViewPortWidth(true, false), getViewPortWidth(false, true)]).toEqual([
    341, 330, 411,
  ]);
  expect(getViewPortWidth(true, false, true)).toBe(80);
});

test('only a GIF of many large frames is too large', () => {
  const image = { width: 1000, height: 1000, format: 'gif' };
  expect(isGifTooLarge({ ...image, frame_count: 105 })).toBe(true);
  expect(isGifTooLarge({ ...image, frame_count: 104 })).toBe(false);
  expect(isGifTooLarge({ ...image, frame_count: 105, format: 'png' })).toBe(false);
  expect(isGifTooLarge(undefined)).toBe(false);
});
