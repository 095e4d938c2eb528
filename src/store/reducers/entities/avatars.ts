import { combine, keyReducer } from '@/store/reducers/create';
import type { AvatarsState } from '@/store/state';

export const avatars = combine<AvatarsState>({
  avatars: keyReducer<AvatarsState['avatars']>([], {}),
});
