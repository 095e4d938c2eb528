import { batchActions } from '@/client/actions/batch';
import type { StoreAction, Thunk } from '@/client/actions/types';
import { toError } from '@/common/errors';
import { getConfig } from '@/entities/general/selectors';
import {
  cacheGifs,
  categoriesListFailure,
  categoriesListReceived,
  categoriesListRequest,
  clearSearchResults,
  errorSearching,
  type FoundGifs,
  invalidateSearchText,
  receiveCategorySearch,
  receiveSearch,
  receiveSearchEnd,
  requestSearch,
  searchScrollPosition,
  updateSearchText,
} from '@/entities/gifs/changes';
import { type GifPage, type GifServiceClient, getGifServiceClient } from '@/entities/gifs/client';
import { getResult, shouldRequestCategoriesList, shouldSearch, shouldSearchInitial } from '@/entities/gifs/selectors';
import { storing } from '@/entities/request';
import type { GifSearchResult, StoreState } from '@/store/state';

/** The GIFs that many send just now. They are a tag of the service and no word to look for. */
export const TRENDING = 'trending';

const PAGE = 30;
const CATEGORIES = 60;

export function getClient(state: StoreState): GifServiceClient {
  const { GifServiceApiKey, GifServiceApiSecret } = getConfig(state);
  return getGifServiceClient(GifServiceApiKey, GifServiceApiSecret);
}

export const saveSearchScrollPosition = (position: number) => storing(searchScrollPosition(position));

type Asked = { answer: Promise<GifPage>; receive: (json: FoundGifs) => StoreAction };

/**
 * Loads one more page of a term, which is the one that shows from now on. A page that comes late, when another term
 * shows, leaves that as it is.
 */
const loadPage =
  (term: string, ask: (client: GifServiceClient, known: GifSearchResult) => Asked): Thunk<true> =>
  async (dispatch, getState) => {
    const known = getResult(getState(), term) ?? {};
    dispatch(batchActions([updateSearchText(term), requestSearch(term)]));
    const end = (...changes: StoreAction[]) => {
      const { searchText = term } = getState().entities.gifs.search;
      dispatch(batchActions([...changes, updateSearchText(searchText)]));
    };
    const hasItems = Boolean(known.items?.length);
    try {
      const { answer, receive } = ask(getClient(getState()), known);
      const page = await answer;
      const { gifItems = [], errorMessage } = page;
      if (!errorMessage && (gifItems.length || !hasItems)) {
        end(cacheGifs(gifItems), receive({ found: 0, cursor: '', ...page, gifItems }));
      } else if (hasItems) {
        end(receiveSearchEnd(term));
      } else {
        end(errorSearching(page, term));
      }
      return { data: true };
    } catch (thrown) {
      const error = toError(thrown);
      // The GIFs that are there stay, and whoever looks at their end tries again.
      end(hasItems ? receiveSearchEnd(term) : errorSearching(error, term), invalidateSearchText(term));
      return { error };
    }
  };

type GifSearch = { searchText: string; count?: number; startIndex?: number };

export const searchGifs = ({ searchText, count = PAGE, startIndex = 0 }: GifSearch): Thunk<true> =>
  loadPage(searchText, (client, { items, start: last }) => {
    const start = items?.length && last !== undefined ? last + count : startIndex;
    return {
      answer: client.search({ search_text: searchText, count, start }),
      receive: (json) => receiveSearch({ searchText, count, start, json }),
    };
  });

type CategorySearch = { tagName?: string; gifCount?: number; cursorPos?: string };

export const searchCategory =
  ({ tagName = '', gifCount = PAGE, cursorPos }: CategorySearch): Thunk<true> =>
  async (dispatch) => {
    const result = await dispatch(
      loadPage(tagName, (client, { cursor = cursorPos }) => ({
        answer: client.getTrendingCategories({ tagName, gifCount, cursor: cursor || undefined }),
        receive: (json) => receiveCategorySearch({ tagName, json }),
      })),
    );
    if (result.data && tagName === TRENDING) void dispatch(requestCategoriesListIfNeeded());
    return result;
  };

/** One more page of the tags there are, each with its first GIF. */
export const requestCategoriesList =
  ({ count = CATEGORIES } = {}): Thunk<true> =>
  async (dispatch, getState) => {
    const { categories } = getState().entities.gifs;
    if (!shouldRequestCategoriesList(categories)) return { data: true };
    dispatch(categoriesListRequest());
    try {
      const page = await getClient(getState()).getCategories({ count, cursor: categories.cursor || undefined });
      const { tags = [], cursor = '' } = page;
      const gifs = tags.flatMap(({ gifItems }) => (gifItems[0]?.width ? gifItems : []));
      dispatch(batchActions([cacheGifs(gifs), categoriesListReceived({ tags, cursor })]));
      return { data: true };
    } catch (thrown) {
      dispatch(categoriesListFailure(thrown));
      return { error: toError(thrown) };
    }
  };

export const requestCategoriesListIfNeeded =
  (options?: { count?: number }): Thunk<true> =>
  async (dispatch, getState) =>
    getState().entities.gifs.categories.tagsList?.length ? { data: true } : dispatch(requestCategoriesList(options));

const search = (term: string) =>
  term.toLowerCase() === TRENDING ? searchCategory({ tagName: term }) : searchGifs({ searchText: term });

/** Loads what there is more of a term, unless that is under way. */
export const searchIfNeeded =
  (term: string): Thunk<true> =>
  async (dispatch, getState) =>
    shouldSearch(getState(), term) ? dispatch(search(term)) : { data: true };

let isFirstOfRun = true;

/** Shows a term, and loads its first page when there is none. */
export const searchIfNeededInitial =
  (term: string): Thunk<true> =>
  async (dispatch, getState) => {
    // What an earlier run has left is old by now, and may be waiting for an answer that never comes.
    if (isFirstOfRun) dispatch(clearSearchResults());
    isFirstOfRun = false;
    dispatch(updateSearchText(term));
    return shouldSearchInitial(getState(), term) ? dispatch(search(term)) : { data: true };
  };
