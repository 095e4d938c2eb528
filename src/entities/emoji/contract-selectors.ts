import { createSelector } from 'reselect';
import type { CustomEmojiRecord } from '@/client/records';
import { createIdsSelector } from '@/common/selectors';
import { getCustomEmojis } from '@/entities/emoji/selectors';
import { compareTexts } from '@/entities/general/collation';
import type { StoreState } from '@/store/state';

// What the app tells callers outside its own screens.

export const getCustomEmojisAsMap = createSelector(
  [getCustomEmojis],
  (emojis): ReadonlyMap<string, CustomEmojiRecord> => new Map(Object.entries(emojis)),
);

export const getCustomEmojiIdsSortedByName = createIdsSelector(
  [(state: StoreState) => state.entities.emojis.customEmoji],
  (emojis) =>
    Object.values(emojis)
      .sort((a, b) => compareTexts(undefined, a.name, b.name))
      .map(({ id }) => id),
);
