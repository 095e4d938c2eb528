import { combine, keyReducer } from '@/store/reducers/create';
import type { FilesState } from '@/store/state';

export const files = combine<FilesState>({
  files: keyReducer<FilesState['files']>({}, {}),
  fileIdsByPostId: keyReducer<FilesState['fileIdsByPostId']>({}, {}),
  filePublicLink: keyReducer<FilesState['filePublicLink']>({ link: '' }, {}),
});
