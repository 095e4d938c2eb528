import type { PostRecord } from '@/client/records';
import { readAttachmentTexts } from '@/posts/row/post-props';
import type { StoreState } from '@/store/state';

/** Names what a post without words holds: the texts of an integration, or its files. */
export function describeContents({ entities }: StoreState, { id, props }: PostRecord): string {
  const { files, fileIdsByPostId } = entities.files;
  const names = (fileIdsByPostId[id] ?? []).flatMap((fileId) => files[fileId]?.name ?? []);
  return [...readAttachmentTexts(props), ...names].join('\n');
}
