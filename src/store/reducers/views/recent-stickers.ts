import { keyReducer } from '@/store/reducers/create';

export const recentStickers = keyReducer<string[]>([], {});
