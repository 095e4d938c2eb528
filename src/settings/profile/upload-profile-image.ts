import type { Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { invalidResponseError, refusedError } from '@/client/rest/client-error';
import { toError } from '@/common/errors';
import { inTurn } from '@/common/in-turn';
import { getCurrentUserId } from '@/entities/base';
import { buildFileUploadData, encodeHeaderURIStringToUTF8 } from '@/entities/files/helpers';
import { getMe } from '@/entities/users/actions';
import { PlatformError } from '@/platform/common';
import { toViewUrl, upload } from '@/platform/files';
import { Form } from '@/platform/http';
import type { PickedFile } from '@/platform/pickers/types';
import { getProfileImageUri } from '@/shell/chat/selectors';
import { setProfileImageUri } from '@/ui/people/profile-image-actions';

const TIMEOUT = 10_000;

async function send(url: string, file: PickedFile): Promise<void> {
  const { uri, name, type } = buildFileUploadData(file);
  const form = new Form();
  form.append('image', { uri: await toViewUrl(uri), name: encodeHeaderURIStringToUTF8(name), type });
  // The session itself is added on the way.
  const headers = { 'X-CSRF-Token': Client4.csrf };
  const answer = await upload({ url, method: 'post', headers, form, timeout: TIMEOUT }).promise.catch((error) => {
    throw error instanceof PlatformError && error.cancelled ? error : invalidResponseError(Client4.getUrl(), url);
  });
  if (!answer.ok) throw refusedError(Client4.getUrl(), url, await answer.json().catch(() => null));
}

/** Shows the picture at once, sends it, and shows the old one again when the server refuses it. */
export const uploadProfileImage =
  (file: PickedFile): Thunk<true> =>
  async (dispatch, getState) => {
    dispatch(setProfileImageUri(file.uri));
    const url = `${Client4.getUserRoute(getCurrentUserId(getState()))}/image`;
    try {
      await inTurn(['picture'], () => send(url, file));
    } catch (thrown) {
      if (getProfileImageUri(getState()) === file.uri) dispatch(setProfileImageUri(''));
      return { error: toError(thrown) };
    }
    // By the time in the own record everybody finds the new picture.
    await dispatch(getMe());
    return { data: true };
  };
