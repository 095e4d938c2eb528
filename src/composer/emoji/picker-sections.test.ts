import { countColumns, type EmojiSection, findSection, layOut } from '@/composer/emoji/picker-sections';

const names = (count: number) => Array.from({ length: count }, (_, index) => ({ name: `e${index}` }));
const sections: EmojiSection[] = [
  { key: 'people', data: names(7) },
  { key: 'foods', data: [] },
  { key: 'custom', data: names(1) },
];

test('emoji stand in rows of known heights, so that a kind is found without drawing those before it', () => {
  expect([360, 390, 20].map(countColumns)).toEqual([6, 7, 1]);
  const { rows, starts } = layOut(sections, 6);
  expect(rows.map(({ key, offset }) => [key, offset])).toEqual([
    ['people', 0],
    ['people-0', 28],
    ['people-6', 79],
    ['foods', 130],
    ['custom', 158],
    ['custom-0', 186],
  ]);
  expect(rows[2]?.items).toEqual([{ name: 'e6' }, null, null, null, null, null]);
  expect([-10, 0, 129, 130, 158, 999].map((y) => findSection(starts, y))).toEqual([0, 0, 0, 1, 2, 2]);
});
