import { ViewTypes } from '@/client/constants/views';
import { keyReducer } from '@/store/reducers/create';

/** The text of the banner that the person has dismissed. */
export const announcement = keyReducer<string>('', {
  [ViewTypes.ANNOUNCEMENT_BANNER]: (_, { data }) => data,
});
