import { keyReducer } from '@/store/reducers/create';
import type { ErrorLogEntry } from '@/store/state';

export const errors = keyReducer<ErrorLogEntry[]>([], {});
