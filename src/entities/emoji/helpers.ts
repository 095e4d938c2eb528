import { Client4 } from '@/client/client4';
import type { CustomEmojiRecord } from '@/client/records';

// Reactions with these names are votes. There are no such emoji.
export const VOTE_UP = 'vote_up';
export const VOTE_DOWN = 'vote_down';

/** Names that are never looked up on the server. */
export const systemEmojis = new Set<string>();

export function setSystemEmojis(names: Iterable<string>): void {
  const replacement = [...names];
  systemEmojis.clear();
  for (const name of replacement) systemEmojis.add(name);
}

/** The names between colons that the server has not been asked for. */
export function parseNeededCustomEmojisFromText(
  text: string,
  knownNames: ReadonlySet<string>,
  customEmojisByName: ReadonlyMap<string, CustomEmojiRecord>,
  nonExistentEmoji: ReadonlySet<string>,
): Set<string> {
  const names = [...text.matchAll(/:([A-Za-z0-9_-]+):/g)].map(([, name = '']) => name);
  return new Set(
    names.filter((name) => !knownNames.has(name) && !nonExistentEmoji.has(name) && !customEmojisByName.has(name)),
  );
}

type Pictured = { id?: string; filename?: string; aliases?: readonly string[] };

/** Where the picture of an emoji lies: of a custom one by its id, of a standard one by its file name. */
export const getEmojiImageUrl = ({ id, filename, aliases }: Pictured): string =>
  id ? Client4.getCustomEmojiImageUrl(id) : Client4.getSystemEmojiImageUrl(filename || (aliases?.[0] ?? ''));
