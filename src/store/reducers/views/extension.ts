import { ViewTypes } from '@/client/constants/views';
import { combine, keyReducer } from '@/store/reducers/create';
import type { ViewsState } from '@/store/state';

export const extension = combine<ViewsState['extension']>({
  selectedTeamId: keyReducer<string>('', {
    [ViewTypes.EXTENSION_SELECTED_TEAM_ID]: (_, { data }) => data,
  }),
});
