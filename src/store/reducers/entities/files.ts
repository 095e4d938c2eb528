import { FileTypes, PostTypes } from '@/client/action-types/posts';
import { UserTypes } from '@/client/action-types/users';
import type { Dict, FileInfo, PostRecord } from '@/client/records';
import { combine, each, keyReducer, type With } from '@/store/reducers/create';
import { fromPosts, onPosts } from '@/store/reducers/entities/post-metadata';
import { omit, put, putAll } from '@/store/reducers/maps';
import type { FilesState } from '@/store/state';

type FileList = With<{ data: FileInfo[] }>;
type OnePost = With<{ data: PostRecord }>;

const idsOf = (files: FileInfo[]) => files.map((file) => file.id);

export const files = combine<FilesState>({
  files: keyReducer<Dict<FileInfo>>(
    {},
    {
      ...each<Dict<FileInfo>>(
        [FileTypes.RECEIVED_UPLOAD_FILES, FileTypes.RECEIVED_FILES_FOR_POST],
        (state, { data }: FileList) => putAll(state, data, (file) => file.id),
      ),
      ...fromPosts((metadata) => metadata.files),
      ...each<Dict<FileInfo>>([PostTypes.POST_DELETED, PostTypes.POST_REMOVED], (state, { data }: OnePost) =>
        omit(state, ...(data.file_ids ?? [])),
      ),
      [UserTypes.LOGOUT_SUCCESS]: 'initial',
    },
  ),
  fileIdsByPostId: keyReducer<Dict<string[]>>(
    {},
    {
      [FileTypes.RECEIVED_FILES_FOR_POST]: (state, { postId, data }) => put(state, postId, idsOf(data)),
      ...onPosts<Dict<string[]>>((state, posts) => {
        const known = posts.flatMap((post) => (post.metadata?.files ? [{ post, files: post.metadata.files }] : []));
        return known.length
          ? { ...state, ...Object.fromEntries(known.map(({ post, files }) => [post.id, idsOf(files)])) }
          : state;
      }),
      ...each<Dict<string[]>>([PostTypes.POST_DELETED, PostTypes.POST_REMOVED], (state, { data }: OnePost) =>
        omit(state, data.id),
      ),
      [UserTypes.LOGOUT_SUCCESS]: 'initial',
    },
  ),
  filePublicLink: keyReducer<FilesState['filePublicLink']>(
    { link: '' },
    {
      [FileTypes.RECEIVED_FILE_PUBLIC_LINK]: (_, { data }) => data,
      [UserTypes.LOGOUT_SUCCESS]: 'initial',
    },
  ),
});
