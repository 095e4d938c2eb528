import { combine, keyReducer } from '@/store/reducers/create';
import type { AlertsState } from '@/store/state';

export const alerts = combine<AlertsState>({
  alertStack: keyReducer<AlertsState['alertStack']>([], {}),
});
