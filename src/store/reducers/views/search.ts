import { keyReducer } from '@/store/reducers/create';

export const search = keyReducer<string>('', {});
