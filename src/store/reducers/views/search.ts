import { ViewTypes } from '@/client/constants/views';
import { keyReducer } from '@/store/reducers/create';

/** What stands in the search box. */
export const search = keyReducer<string>('', {
  [ViewTypes.SEARCH_DRAFT_CHANGED]: (_, { text }) => text,
});
