import { GifTypes } from '@/client/action-types/emoji';
import type { ActionOf } from '@/client/actions/types';
import type { Dict } from '@/client/records';
import { combine, each, keyReducer, type With } from '@/store/reducers/create';
import { putAll } from '@/store/reducers/maps';
import { assign } from '@/store/reducers/records';
import type { GifRecord, GifSearchResult, GifsState } from '@/store/state';

type Categories = GifsState['categories'];
type Search = GifsState['search'];
type Cache = GifsState['cache'];

type Term = With<{ searchText: string }>;
type Page = ActionOf<'RECEIVE_SEARCH'>;

/** Changes what is known of one search term. People type any word, also one that every object has as a member. */
function editTerm(search: Search, term: string, next: (result: GifSearchResult) => GifSearchResult): Search {
  const results = search.resultsByTerm ?? {};
  const result = (Object.hasOwn(results, term) && results[term]) || {};
  return { ...search, resultsByTerm: { ...results, [term]: { ...result, ...next(result) } } };
}

/** Some records come without an id or a size, and could not be drawn. Others come twice, as the pages move. */
const appendItems = ({ items = [] }: GifSearchResult, gifs: GifRecord[]) => [
  ...new Set([...items, ...gifs.filter((gif) => gif.gifId && gif.width && gif.height).map((gif) => gif.gifId)]),
];

const failed: GifSearchResult = {
  isFetching: false,
  items: [],
  moreRemaining: false,
  count: 0,
  found: 0,
  start: 0,
  isEmpty: true,
};

function receivePage(result: GifSearchResult, page: Page): GifSearchResult {
  const { gifItems, found, count, start, currentPage, cursor } = page;
  return {
    isFetching: false,
    items: appendItems(result, gifItems),
    moreRemaining: (result.items?.length ?? 0) + gifItems.length < found,
    count,
    found,
    start,
    currentPage,
    cursor,
    pages: { ...result.pages, [currentPage]: gifItems.map((gif) => gif.gifId) },
  };
}

function receiveCategories(state: Categories, { cursor, tags }: ActionOf<'CATEGORIES_LIST_RECEIVED'>): Categories {
  const page = tags.flatMap(({ tag, gifItems: [gif] }) => (gif?.width ? [{ tagName: tag, gifId: gif.gifId }] : []));
  return {
    isFetching: false,
    cursor,
    hasMore: Boolean(cursor),
    tagsList: [...(state.tagsList ?? []), ...page],
    tagsDict: Object.fromEntries(page.map(({ tagName }) => [tagName, true])),
  };
}

export const gifs = combine<GifsState>({
  app: keyReducer<Dict<unknown>>(
    {},
    {
      [GifTypes.SAVE_APP_PROPS]: (state, { props }) => assign(state, props),
    },
  ),
  categories: keyReducer<Categories>(
    {},
    {
      [GifTypes.REQUEST_CATEGORIES_LIST]: (state) => assign(state, { isFetching: true }),
      [GifTypes.CATEGORIES_LIST_RECEIVED]: receiveCategories,
      [GifTypes.CATEGORIES_LIST_FAILURE]: (state) => assign(state, { isFetching: false }),
    },
  ),
  search: keyReducer<Search>(
    {},
    {
      ...each<Search>([GifTypes.SELECT_SEARCH_TEXT, GifTypes.UPDATE_SEARCH_TEXT], (state, { searchText }: Term) =>
        assign(state, { searchText }),
      ),
      [GifTypes.SAVE_SEARCH_BAR_TEXT]: (state, { searchBarText }) => assign(state, { searchBarText }),
      [GifTypes.SAVE_SEARCH_SCROLL_POSITION]: (state, { scrollPosition }) => assign(state, { scrollPosition }),
      [GifTypes.SAVE_SEARCH_PRIOR_LOCATION]: (state, { priorLocation }) => assign(state, { priorLocation }),
      [GifTypes.CLEAR_SEARCH_RESULTS]: (state) => ({ ...state, searchText: '', resultsByTerm: {} }),
      [GifTypes.INVALIDATE_SEARCH_TEXT]: (state, { searchText }) =>
        editTerm(state, searchText, () => ({ didInvalidate: true })),
      [GifTypes.REQUEST_SEARCH]: (state, { searchText }) =>
        editTerm(state, searchText, ({ pages }) => ({
          isFetching: true,
          didInvalidate: false,
          isEmpty: false,
          pages: { ...pages },
        })),
      [GifTypes.RECEIVE_SEARCH]: (state, page) =>
        editTerm({ ...state, searchText: page.searchText }, page.searchText, (result) => receivePage(result, page)),
      [GifTypes.RECEIVE_CATEGORY_SEARCH]: (state, { searchText, gifItems, cursor }) =>
        editTerm({ ...state, searchText }, searchText, (result) => ({
          isFetching: false,
          items: appendItems(result, gifItems),
          cursor,
          moreRemaining: Boolean(cursor),
        })),
      [GifTypes.RECEIVE_SEARCH_END]: (state, { searchText }) =>
        editTerm({ ...state, searchText }, searchText, () => ({ isFetching: false, moreRemaining: false })),
      [GifTypes.SEARCH_FAILURE]: (state, { searchText, err }) =>
        editTerm({ ...state, searchText }, searchText, () => ({ ...failed, errorMessage: err?.errorMessage })),
    },
  ),
  cache: keyReducer<Cache>(
    {},
    {
      [GifTypes.CACHE_REQUEST]: (state, { payload }) => assign(state, payload),
      [GifTypes.CACHE_GIFS]: (state, { gifs: received }) => ({
        ...state,
        gifs: putAll(state.gifs ?? {}, received, (gif) => gif.gifId),
        updating: false,
      }),
    },
  ),
});
