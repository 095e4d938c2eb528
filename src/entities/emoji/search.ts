import Fuse from 'fuse.js';
import { createSelector } from 'reselect';
import { getEmojiNames } from '@/entities/emoji/names';
import type { StoreState } from '@/store/state';

const getSearcher = createSelector(
  [getEmojiNames],
  (names) => new Fuse(names, { shouldSort: true, threshold: 0.3, location: 0, distance: 100, minMatchCharLength: 2 }),
);

/** The names that look like the term, the best ones first. */
export const searchEmojiNames = createSelector([getSearcher, (_: StoreState, term: string) => term], (searcher, term) =>
  searcher.search(term.toLowerCase()).map(({ item }) => item),
);
