import { useEffect, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch, ThunkResult } from '@/client/actions/types';
import { useLatestTask } from '@/common/useLatestTask';
import { getCurrentUserId } from '@/entities/base';
import type { PickedFile } from '@/platform/pickers/types';
import { uploadProfileImage } from '@/settings/profile/upload-profile-image';
import { useErrorFlash } from '@/ui/flash/useErrorFlash';
import { removeProfileImage, setProfileImageUri } from '@/ui/people/profile-image-actions';

/** Saves each choice of a picture at once. */
export function useProfilePicture() {
  const dispatch = useDispatch<Dispatch>();
  const showError = useErrorFlash();
  const userId = useSelector(getCurrentUserId);
  const [isSaving, run] = useLatestTask();
  const [isRemoving, setIsRemoving] = useState(false);

  // A picture that was on its way when the app ended has not arrived.
  useEffect(() => {
    dispatch(setProfileImageUri(''));
  }, [dispatch]);

  const save = async (change: Promise<ThunkResult>) => {
    const { error } = await change;
    if (error) showError(error);
  };

  const handleUploadProfileImage = (file: PickedFile) => {
    setIsRemoving(false);
    // While an earlier change is on its way, this one already shows.
    dispatch(setProfileImageUri(file.uri));
    void run(() => save(dispatch(uploadProfileImage(file))));
  };
  const handleRemoveProfileImage = () => {
    setIsRemoving(true);
    void run(async () => {
      await save(dispatch(removeProfileImage(userId)));
      dispatch(setProfileImageUri(''));
      setIsRemoving(false);
    });
  };
  return { isSaving, isRemoving, handleUploadProfileImage, handleRemoveProfileImage };
}
