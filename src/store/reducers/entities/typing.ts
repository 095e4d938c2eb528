import { keyReducer } from '@/store/reducers/create';
import type { TypingState } from '@/store/state';

export const typing = keyReducer<TypingState>({}, {});
