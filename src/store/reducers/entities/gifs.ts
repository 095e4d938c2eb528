import { combine, keyReducer } from '@/store/reducers/create';
import type { GifsState } from '@/store/state';

export const gifs = combine<GifsState>({
  app: keyReducer<GifsState['app']>({}, {}),
  categories: keyReducer<GifsState['categories']>({}, {}),
  search: keyReducer<GifsState['search']>({}, {}),
  cache: keyReducer<GifsState['cache']>({}, {}),
});
