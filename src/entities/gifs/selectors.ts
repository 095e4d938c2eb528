import type { GifSearchResult, GifsState, StoreState } from '@/store/state';

/** What is known of a term. People type any word, also one that every object has as a member. */
export function getResult(state: StoreState, term: string): GifSearchResult | undefined {
  const { resultsByTerm = {} } = state.entities.gifs.search;
  return Object.hasOwn(resultsByTerm, term) ? resultsByTerm[term] : undefined;
}

/** Whether there is nothing to show of a term yet. One that has found nothing is done with. */
export function shouldSearchInitial(state: StoreState, term: string): boolean {
  const result = getResult(state, term);
  return !result || Boolean(result.didInvalidate && !result.items?.length);
}

export function shouldSearch(state: StoreState, term: string): boolean {
  const result = getResult(state, term);
  if (!result) return true;
  return !result.isFetching && Boolean(result.moreRemaining || result.didInvalidate);
}

export const shouldRequestCategoriesList = ({ tagsList, isFetching, hasMore }: GifsState['categories']): boolean =>
  !tagsList?.length || (!isFetching && hasMore === true);
