import Fuse from 'fuse.js';
import { createSelector } from 'reselect';
import { getEmojiNames } from '@/entities/emoji/names';
import type { StoreState } from '@/store/state';

const getSearcher = createSelector(
  [getEmojiNames],
  (names) => new Fuse(names, { shouldSort: true, threshold: 0.3, location: 0, distance: 100, minMatchCharLength: 2 }),
);

/** The names that look like the term, the best ones first. One letter is like too many, so they begin with it. */
export const searchEmojiNames = createSelector(
  [getEmojiNames, getSearcher, (_: StoreState, term: string) => term.toLowerCase()],
  (names, searcher, term) =>
    term.length > 1 ? searcher.search(term).map(({ item }) => item) : names.filter((name) => name.startsWith(term)),
);
