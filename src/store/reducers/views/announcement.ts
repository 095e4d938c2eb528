import { ViewTypes } from '@/client/constants/views';
import { keyReducer, type With } from '@/store/reducers/create';

/** The text of the banner that the person has dismissed. */
export const announcement = keyReducer<string>('', {
  [ViewTypes.ANNOUNCEMENT_BANNER]: (_, { data }: With<{ data: string }>) => data,
});
