import { createSelector } from 'reselect';
import { EmojiIndicesByAlias } from '@/common/emojis';
import { isMinimumServerVersion } from '@/common/versions';
import { getCustomEmojisByName } from '@/entities/emoji/selectors';
import { getServerVersion } from '@/entities/general/selectors';
import type { StoreState } from '@/store/state';

/** Every name that an emoji can be called by. */
export const getEmojiNames = createSelector([getCustomEmojisByName], (custom): readonly string[] => [
  ...new Set([...EmojiIndicesByAlias.keys(), ...custom.keys()]),
]);

/** Whether the server can be asked for its own emoji by the beginning of their names, and page by page. */
export const canSearchCustomEmojis = (state: StoreState): boolean =>
  isMinimumServerVersion(getServerVersion(state), 4, 7);
