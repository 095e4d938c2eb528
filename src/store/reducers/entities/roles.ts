import { combine, keyReducer } from '@/store/reducers/create';
import type { RolesState } from '@/store/state';

export const roles = combine<RolesState>({
  roles: keyReducer<RolesState['roles']>({}, {}),
  pending: keyReducer<RolesState['pending']>(new Set(), {}),
});
