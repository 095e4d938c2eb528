import { ViewTypes } from '@/client/constants/views';
import { combine, keyReducer } from '@/store/reducers/create';
import type { ViewsState } from '@/store/state';

export const user = combine<ViewsState['user']>({
  profileImageUri: keyReducer<string>('', {
    [ViewTypes.SET_PROFILE_IMAGE_URI]: (_, { imageUri }) => imageUri,
  }),
});
