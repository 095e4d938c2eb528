import { combine, keyReducer } from '@/store/reducers/create';
import type { AppState } from '@/store/state';

// No action changes these: they are set whenever a whole state is installed.
export const app = combine<AppState>({
  build: keyReducer('', {}),
  version: keyReducer('', {}),
  previousVersion: keyReducer<string | undefined>(undefined, {}),
});
