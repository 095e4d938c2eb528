import { combine, keyReducer } from '@/store/reducers/create';
import type { SearchState } from '@/store/state';

export const search = combine<SearchState>({
  flagged: keyReducer<SearchState['flagged']>([], {}),
  pinned: keyReducer<SearchState['pinned']>({}, {}),
  results: keyReducer<SearchState['results']>([], {}),
  matches: keyReducer<SearchState['matches']>({}, {}),
  recent: keyReducer<SearchState['recent']>({}, {}),
  current: keyReducer<SearchState['current']>({}, {}),
  isSearchingTerm: keyReducer<SearchState['isSearchingTerm']>(false, {}),
  isSearchGettingMore: keyReducer<SearchState['isSearchGettingMore']>(false, {}),
});
