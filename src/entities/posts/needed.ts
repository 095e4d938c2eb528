import { General } from '@/client/constants/general';
import type { Dict, PostRecord } from '@/client/records';
import { getCurrentUserId } from '@/entities/base';
import { parseNeededCustomEmojisFromText, systemEmojis } from '@/entities/emoji/helpers';
import { getCustomEmojisByName } from '@/entities/emoji/selectors';
import { getConfig } from '@/entities/general/selectors';
import { getUsersByUsername } from '@/entities/users/selectors';
import { isRecord } from '@/platform/common';
import type { StoreState } from '@/store/state';

// What posts name and the store does not have yet.

/** A mention: its core ends with a letter, a digit or "_"; the dots and hyphens after it may belong to the name. */
const MENTION = /\B@([a-z0-9_.-]*[a-z0-9_])([.-]*)/gi;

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

/** What posts need of their authors, and of the users whom they mention, that the store lacks. */
export function getMissingUsersAndStatuses(state: StoreState, posts: readonly PostRecord[]) {
  const currentUserId = getCurrentUserId(state);
  const { profiles, statuses } = state.entities.users;
  const authors = [...new Set(posts.map((post) => post.user_id))];
  return {
    userIds: authors.filter((id) => id !== currentUserId && !profiles[id]),
    statuses: authors.filter((id) => !statuses[id]),
    usernames: [...getNeededAtMentionedUsernames(state, posts)],
  };
}

const recordsIn = (value: unknown): Dict<unknown>[] => (Array.isArray(value) ? value.filter(isRecord) : []);

/** The texts of integrations' cards in a post. */
const attachmentText = (post: PostRecord): string =>
  recordsIn(post.props?.attachments)
    .flatMap(({ fields, pretext, text }) => [...recordsIn(fields).map(({ value }) => value), pretext, text])
    .map((text) => ` ${text ?? ''}`)
    .join('');

/** The custom emoji that the posts name. A server that sends metadata sends the emoji with each post. */
export function getNeededCustomEmojis(state: StoreState, posts: readonly PostRecord[]): Set<string> {
  const needed = new Set<string>();
  if (getConfig(state).EnableCustomEmoji !== 'true' || !posts[0] || posts[0].metadata) return needed;

  for (const post of posts) {
    for (const text of [post.message, attachmentText(post)]) {
      if (!text?.includes(':')) continue;
      const { nonExistentEmoji } = state.entities.emojis;
      const names = parseNeededCustomEmojisFromText(text, systemEmojis, getCustomEmojisByName(state), nonExistentEmoji);
      for (const name of names) needed.add(name);
    }
  }
  return needed;
}
