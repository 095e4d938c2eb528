import { General } from '@/client/constants/general';
import type { PostRecord } from '@/client/records';
import { parseNeededCustomEmojisFromText, systemEmojis } from '@/entities/emoji/helpers';
import { getCustomEmojisByName } from '@/entities/emoji/selectors';
import { getConfig } from '@/entities/general/selectors';
import { getUsersByUsername } from '@/entities/users/selectors';
import type { StoreState } from '@/store/state';

// What posts name and the store does not have yet.

/** A mention: its core ends with a letter, a digit or "_"; the dots and hyphens after it may belong to the name. */
const MENTION = /(?<![a-z0-9_])@([a-z0-9_.-]*[a-z0-9_])([.-]*)/gi;

/** The users whom the posts mention. A name that ends a sentence is looked for with and without the full stop. */
export function getNeededAtMentionedUsernames(state: StoreState, posts: readonly PostRecord[]): Set<string> {
  const needed = new Set<string>();
  const texts = posts.map((post) => post.message).filter((text) => text?.includes('@'));
  if (!texts.length) return needed;

  const users = getUsersByUsername(state);
  const special: readonly string[] = General.SPECIAL_MENTIONS;
  for (const [, core = '', rest = ''] of texts.flatMap((text) => [...text.matchAll(MENTION)])) {
    if (special.includes(core) || Object.hasOwn(users, core) || Object.hasOwn(users, core + rest)) continue;
    needed.add(core + rest).add(core);
  }
  return needed;
}
