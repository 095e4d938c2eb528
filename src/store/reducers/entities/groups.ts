import { combine, keyReducer } from '@/store/reducers/create';
import type { GroupsState } from '@/store/state';

export const groups = combine<GroupsState>({
  syncables: keyReducer<GroupsState['syncables']>({}, {}),
  members: keyReducer<GroupsState['members']>({}, {}),
  groups: keyReducer<GroupsState['groups']>({}, {}),
});
