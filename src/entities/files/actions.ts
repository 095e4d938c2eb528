import { FileTypes } from '@/client/action-types/posts';
import { bindClientFunc } from '@/client/actions/helpers';
import type { Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import type { FileInfo } from '@/client/records';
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
