import { createSelector } from 'reselect';
import type { CustomEmojiRecord, Dict } from '@/client/records';
import { systemEmojis, VOTE_DOWN, VOTE_UP } from '@/entities/emoji/helpers';
import { getConfig } from '@/entities/general/selectors';
import type { StoreState } from '@/store/state';

const NONE: Dict<CustomEmojiRecord> = {};

/** The custom emoji that may be used; none while the server has them switched off. */
export const getCustomEmojis = (state: StoreState): Dict<CustomEmojiRecord> =>
  getConfig(state).EnableCustomEmoji === 'true' ? state.entities.emojis.customEmoji : NONE;

export const getCustomEmojisByName = createSelector(
  [getCustomEmojis],
  (emojis): ReadonlyMap<string, CustomEmojiRecord> =>
    new Map(Object.values(emojis).map((emoji) => [emoji.name, emoji])),
);

/** Whether there is no need to ask the server for a reaction's name: it is a vote, loaded, or unknown to the server. */
export const isKnownEmojiName = (state: StoreState, name: string): boolean =>
  name === VOTE_UP ||
  name === VOTE_DOWN ||
  systemEmojis.has(name) ||
  state.entities.emojis.nonExistentEmoji.has(name) ||
  getCustomEmojisByName(state).has(name);
