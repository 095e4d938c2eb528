import { combine, keyReducer } from '@/store/reducers/create';
import type { SchemesState } from '@/store/state';

export const schemes = combine<SchemesState>({
  schemes: keyReducer<SchemesState['schemes']>({}, {}),
});
