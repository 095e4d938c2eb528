import { FileTypes } from '@/client/action-types/posts';
import { batchActions } from '@/client/actions/batch';
import { bindClientFunc, failRequest } from '@/client/actions/helpers';
import type { Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import type { FileInfo, UploadedFiles } from '@/client/records';
import type { FormBody } from '@/client/rest/rest-core';
import { done, request } from '@/entities/request';
import type { DraftPlace } from '@/store/state';

/** When this fails, the caller goes without the files. */
export const getFilesForPost = (postId: string): Thunk<true> =>
  done(
    request({
      call: () => Client4.getFileInfosForPost(postId),
      store: (files) => ({ type: FileTypes.RECEIVED_FILES_FOR_POST, data: files, postId }),
    }),
  );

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

export const getFilePublicLink = (fileId: string) =>
  bindClientFunc({
    clientFunc: Client4.getFilePublicLink,
    onSuccess: FileTypes.RECEIVED_FILE_PUBLIC_LINK,
    params: [fileId],
  });

/** The server has the files of a draft: their records, each with the id that the draft knows it by. */
export const uploadComplete = (place: DraftPlace, data: FileInfo[]) => ({
  ...place,
  type: FileTypes.RECEIVED_UPLOAD_FILES,
  data,
});

export const uploadFailed = (place: DraftPlace, clientIds: string[], error?: unknown) => ({
  ...place,
  type: FileTypes.UPLOAD_FILES_FAILURE,
  clientIds,
  error,
});
