import { keyReducer } from '@/store/reducers/create';

export const announcement = keyReducer<string>('', {});
