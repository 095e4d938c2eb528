import { ViewTypes } from '@/client/constants/views';
import { combine, keyReducer } from '@/store/reducers/create';
import { put } from '@/store/reducers/maps';
import type { PostViewState } from '@/store/state';

export const post = combine<PostViewState>({
  selectedMenuAction: keyReducer<PostViewState['selectedMenuAction']>(
    {},
    {
      [ViewTypes.SELECTED_ACTION_MENU]: (_, { data }) => data,
    },
  ),
  submittedMenuActions: keyReducer<PostViewState['submittedMenuActions']>(
    {},
    {
      [ViewTypes.SUBMIT_ATTACHMENT_MENU_ACTION]: (state, { postId, data }) =>
        put(state, postId, { ...state[postId], ...data }),
    },
  ),
  replyPostAction: keyReducer<string | null>(null, {
    [ViewTypes.REPLY_POST_CHANGED]: (_, { data }) => (typeof data === 'string' ? data : null),
  }),
});
