import { keyReducer } from '@/store/reducers/create';

export const recentEmojis = keyReducer<string[]>([], {});
