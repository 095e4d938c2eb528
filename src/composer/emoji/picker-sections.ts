import { createSelector } from 'reselect';
import { BuiltInEmojis, CategoryNames, EmojiIndicesByCategory, Emojis } from '@/common/emojis';
import { getCustomEmojisByName } from '@/entities/emoji/selectors';
import type { MessageId } from '@/i18n/formatter';
import type { StoreState } from '@/store/state';

export type SectionKey = (typeof CategoryNames)[number];
export type EmojiItem = { name: string };
export type EmojiSection = { key: SectionKey; data: readonly EmojiItem[] };

/** The title of a section, and its sign in the bar below. */
export const SECTION_LABELS: Record<SectionKey, { id: MessageId; icon: string }> = {
  recent: { id: 'mobile.emoji_picker.recent', icon: 'clock-o' },
  people: { id: 'mobile.emoji_picker.people', icon: 'smile-o' },
  nature: { id: 'mobile.emoji_picker.nature', icon: 'leaf' },
  foods: { id: 'mobile.emoji_picker.foods', icon: 'cutlery' },
  activity: { id: 'mobile.emoji_picker.activity', icon: 'futbol-o' },
  places: { id: 'mobile.emoji_picker.places', icon: 'plane' },
  objects: { id: 'mobile.emoji_picker.objects', icon: 'lightbulb-o' },
  symbols: { id: 'mobile.emoji_picker.symbols', icon: 'heart-o' },
  flags: { id: 'mobile.emoji_picker.flags', icon: 'flag-o' },
  custom: { id: 'mobile.emoji_picker.custom', icon: 'at' },
};

const STANDARD: readonly EmojiSection[] = CategoryNames.flatMap((key) => {
  if (key === 'recent' || key === 'custom') return [];
  const indices = EmojiIndicesByCategory.get(key) ?? [];
  return { key, data: indices.map((index) => ({ name: Emojis[index]?.aliases[0] ?? '' })) };
});

/** All emoji by kind. Those used lately come first, the server's own last. */
export const getEmojisBySection = createSelector(
  [getCustomEmojisByName, (state: StoreState) => state.views.recentEmojis],
  (custom, recent): EmojiSection[] => {
    const toItems = (names: Iterable<string>) => [...names].map((name) => ({ name }));
    return [
      ...(recent.length ? [{ key: 'recent', data: toItems(recent) } as const] : []),
      ...STANDARD,
      { key: 'custom', data: toItems([...BuiltInEmojis, ...custom.keys()]) },
    ];
  },
);

export const EMOJI_SIZE = 30;
export const EMOJI_GUTTER = 7;
const SLOT = EMOJI_SIZE + 7;
export const ROW_HEIGHT = SLOT + 2 * EMOJI_GUTTER;
export const HEADER_HEIGHT = 28;
/** Left free at both sides together. */
export const SIDES = 30;

/** A row of emoji, or without items the title of its section. */
export type PickerRow = {
  key: string;
  section: SectionKey;
  items?: readonly (EmojiItem | null)[];
  offset: number;
  length: number;
};

export const countColumns = (width: number): number =>
  Math.max(1, Math.floor((width - SIDES) / (SLOT + 2 * EMOJI_GUTTER)));

/** The sections as one list of rows of known heights, with the place where each section begins. */
export function layOut(sections: readonly EmojiSection[], columns: number): { rows: PickerRow[]; starts: number[] } {
  const rows: PickerRow[] = [];
  const starts: number[] = [];
  let offset = 0;
  const add = (row: Omit<PickerRow, 'offset'>) => {
    rows.push({ ...row, offset });
    offset += row.length;
  };
  for (const { key, data } of sections) {
    starts.push(offset);
    add({ key, section: key, length: HEADER_HEIGHT });
    for (let first = 0; first < data.length; first += columns) {
      const items = Array.from({ length: columns }, (_, column) => data[first + column] ?? null);
      add({ key: `${key}-${first}`, section: key, items, length: ROW_HEIGHT });
    }
  }
  return { rows, starts };
}

/** The section at the upper edge of the list. */
export const findSection = (starts: readonly number[], y: number): number =>
  Math.max(
    0,
    starts.findLastIndex((start) => start <= y),
  );
