import type { GifRecord, GifSearchResult, GifsState, StoreState } from '@/store/state';

/** What is known of a term. People type any word, also one that every object has as a member. */
export function getResult(state: StoreState, term: string): GifSearchResult | undefined {
  const { resultsByTerm = {} } = state.entities.gifs.search;
  return Object.hasOwn(resultsByTerm, term) ? resultsByTerm[term] : undefined;
}

export function getCachedGif(state: StoreState, gifId: string): GifRecord | undefined {
  const { gifs = {} } = state.entities.gifs.cache;
  return Object.hasOwn(gifs, gifId) ? gifs[gifId] : undefined;
}

export const shouldSearchById = (state: StoreState, gifId: string): boolean => !getCachedGif(state, gifId);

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
