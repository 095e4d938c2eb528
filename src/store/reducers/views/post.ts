import { combine, keyReducer } from '@/store/reducers/create';
import type { PostViewState } from '@/store/state';

export const post = combine<PostViewState>({
  selectedMenuAction: keyReducer<PostViewState['selectedMenuAction']>({}, {}),
  submittedMenuActions: keyReducer<PostViewState['submittedMenuActions']>({}, {}),
  replyPostAction: keyReducer<PostViewState['replyPostAction']>(null, {}),
});
