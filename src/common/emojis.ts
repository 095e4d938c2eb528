import data from './emojis.json';

export type EmojiData = { aliases: string[]; filename: string; category: string };

/** Emoji that exist only as pictures on the server; their file name is their own name. */
const PICTURES = ['brevlo', 'zarn'];

export const CategoryNames = [
  'recent',
  'people',
  'nature',
  'foods',
  'activity',
  'places',
  'objects',
  'symbols',
  'flags',
  'custom',
] as const;

export const BuiltInEmojis: ReadonlySet<string> = new Set(PICTURES);

/** All standard emoji in the order of the picker, then the pictures. The first alias is the name. */
export const Emojis: readonly EmojiData[] = [
  ...Object.entries(data).flatMap(([category, emojis]) =>
    emojis.map(([filename = '', ...aliases]) => ({ aliases, filename, category })),
  ),
  ...PICTURES.map((name) => ({ aliases: [name], filename: name, category: 'custom' })),
];

// Names come from messages, so they are looked up in maps and never as members of an object.
export const EmojiIndicesByAlias: ReadonlyMap<string, number> = new Map(
  Emojis.flatMap(({ aliases }, index) => aliases.map((alias) => [alias, index] as const)),
);

export const EmojiIndicesByCategory: ReadonlyMap<string, number[]> = new Map(
  CategoryNames.map((category) => [
    category,
    Emojis.flatMap((emoji, index) => (emoji.category === category ? [index] : [])),
  ]),
);

export function getEmojiByName(name: string): EmojiData | undefined {
  const index = EmojiIndicesByAlias.get(name);
  return index === undefined ? undefined : Emojis[index];
}

/** The characters of a standard emoji. Flags, families and the like are sequences, kept whole. */
export const emojiCharacters = (filename: string): string =>
  String.fromCodePoint(...filename.split('-').map((part) => Number.parseInt(part, 16)));
