import { combine, keyReducer } from '@/store/reducers/create';
import type { ThreadViewState } from '@/store/state';

export const thread = combine<ThreadViewState>({
  drafts: keyReducer<ThreadViewState['drafts']>({}, {}),
});
