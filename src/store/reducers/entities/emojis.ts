import { combine, keyReducer } from '@/store/reducers/create';
import type { EmojisState } from '@/store/state';

export const emojis = combine<EmojisState>({
  customEmoji: keyReducer<EmojisState['customEmoji']>({}, {}),
  nonExistentEmoji: keyReducer<EmojisState['nonExistentEmoji']>(new Set(), {}),
});
