import type { StoreAction, Thunk } from '@/client/actions/types';
import { ViewTypes } from '@/client/constants/views';
import type { UserRecord } from '@/client/records';
import type { ActionError } from '@/common/errors';
import { inTurn } from '@/common/in-turn';
import { setDefaultProfileImage, updateMe } from '@/entities/users/changes';

type UserPatch = Parameters<typeof updateMe>[0];

/** Saves the signed-in user's own record and tells the caller how it ended. */
export const updateUser =
  (
    user: UserPatch,
    success?: (user: UserRecord) => void,
    error?: (error: ActionError & { id?: string }) => void,
  ): Thunk<UserRecord> =>
  async (dispatch) => {
    const result = await dispatch(updateMe(user));
    if (result.data) success?.(result.data);
    else if (result.error) error?.(Object.assign(result.error, { id: result.error.server_error_id }));
    return result;
  };

/** The picture that the user has chosen and that the server's picture has not replaced yet. */
export const setProfileImageUri = (imageUri = ''): StoreAction => ({ type: ViewTypes.SET_PROFILE_IMAGE_URI, imageUri });

/** Goes back to the server's default picture. */
export const removeProfileImage =
  (userId: string): Thunk<true> =>
  (dispatch) =>
    inTurn(['picture'], () => dispatch(setDefaultProfileImage(userId)));
