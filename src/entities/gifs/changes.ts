import { GifTypes } from '@/client/action-types/emoji';
import type { GifCategories, GifPage } from '@/entities/gifs/client';
import type { GifRecord } from '@/store/state';

// What changes the store. Everything about a search names its term.

const onTerm =
  <Type extends string>(type: Type) =>
  (searchText: string) => ({ type, searchText });

export const updateSearchText = onTerm(GifTypes.UPDATE_SEARCH_TEXT);
export const invalidateSearchText = onTerm(GifTypes.INVALIDATE_SEARCH_TEXT);
export const requestSearch = onTerm(GifTypes.REQUEST_SEARCH);
export const receiveSearchEnd = onTerm(GifTypes.RECEIVE_SEARCH_END);
export const errorSearching = (err: unknown, searchText: string) => ({
  type: GifTypes.SEARCH_FAILURE,
  searchText,
  err,
});

/** What the service leaves out of a page is filled in. */
export type FoundGifs = GifPage & Required<Pick<GifPage, 'gifItems' | 'found' | 'cursor'>>;
type FoundPage = { searchText: string; count: number; start: number; json: FoundGifs };

export const receiveSearch = ({ searchText, count, start, json }: FoundPage) => ({
  ...json,
  type: GifTypes.RECEIVE_SEARCH,
  searchText,
  count,
  start,
  currentPage: start / count,
  receivedAt: Date.now(),
});

export const receiveCategorySearch = ({ tagName, json }: { tagName: string; json: FoundGifs }) => ({
  ...json,
  type: GifTypes.RECEIVE_CATEGORY_SEARCH,
  searchText: tagName,
  receiveAt: Date.now(),
});

export const searchScrollPosition = (position: number) => ({
  type: GifTypes.SAVE_SEARCH_SCROLL_POSITION,
  scrollPosition: position,
});
export const clearSearchResults = () => ({ type: GifTypes.CLEAR_SEARCH_RESULTS });

export const categoriesListRequest = () => ({ type: GifTypes.REQUEST_CATEGORIES_LIST });
export const categoriesListReceived = (json: Required<GifCategories>) => ({
  ...json,
  type: GifTypes.CATEGORIES_LIST_RECEIVED,
});
export const categoriesListFailure = (err: unknown) => ({ type: GifTypes.CATEGORIES_LIST_FAILURE, err });

export const cacheGifs = (gifs: readonly GifRecord[]) => ({ type: GifTypes.CACHE_GIFS, gifs });
