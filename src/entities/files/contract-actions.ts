import { FileTypes } from '@/client/action-types/posts';
import { batchActions } from '@/client/actions/batch';
import { failRequest } from '@/client/actions/helpers';
import type { Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import type { UploadedFiles } from '@/client/records';
import type { FormBody } from '@/client/rest/rest-core';

// Operations that the app offers to callers outside its own screens.

export const uploadFile =
  (
    channelId: string,
    rootId: string,
    clientIds: readonly string[],
    formData: FormBody,
    formBoundary?: string,
  ): Thunk<UploadedFiles> =>
  async (dispatch, getState) => {
    dispatch({ type: FileTypes.UPLOAD_FILES_REQUEST, data: {} });
    try {
      const answer = await Client4.uploadFile(formData, formBoundary);
      const data = answer.file_infos.map((file, index) => ({ ...file, clientId: answer.client_ids[index] }));
      dispatch(
        batchActions([
          { type: FileTypes.RECEIVED_UPLOAD_FILES, data, channelId, rootId },
          { type: FileTypes.UPLOAD_FILES_SUCCESS },
        ]),
      );
      return { data: answer };
    } catch (thrown) {
      const { error } = failRequest(thrown, dispatch, getState);
      dispatch({ type: FileTypes.UPLOAD_FILES_FAILURE, clientIds, channelId, rootId, error });
      return { error };
    }
  };
