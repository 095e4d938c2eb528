import type { FileInfo } from '@/client/records';
import { createIdsSelector } from '@/common/selectors';
import { sortFileInfos } from '@/entities/files/helpers';
import { getCurrentUserLocale } from '@/shell/device/locale';
import type { StoreState } from '@/store/state';

const NONE: string[] = [];

/** The records of a post's files, the oldest first. What the store lacks is left out. */
export const makeGetFilesForPost = () =>
  createIdsSelector(
    [
      ({ entities }: StoreState) => entities.files.files,
      ({ entities }: StoreState, postId: string) => entities.files.fileIdsByPostId[postId] ?? NONE,
      (state: StoreState) => getCurrentUserLocale(state),
    ],
    (files, ids, locale): FileInfo[] =>
      sortFileInfos(
        ids.flatMap((id) => files[id] ?? []),
        locale,
      ),
  );
