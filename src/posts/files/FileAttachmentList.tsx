import type { ReactElement } from 'react';
import { View } from 'react-native';
import { shallowEqual, useSelector } from 'react-redux';
import { Text } from '@/platform/text';
import type { PostPartProps } from '@/posts/parts/PostParts';
import type { StoreState } from '@/store/state';

export type FileAttachmentListProps = PostPartProps & {
  /** Stands on the pictures, or else under the files. */
  time?: ReactElement | null;
};

/** The files of a post. So far their names stand for them, where there are no words. */
export function FileAttachmentList({ post, styles, inset, time }: FileAttachmentListProps) {
  const names = useSelector(({ entities: { files } }: StoreState) => {
    const ids = post.message ? [] : (files.fileIdsByPostId[post.id] ?? []);
    return ids.flatMap((id) => files.files[id]?.name ?? []);
  }, shallowEqual);
  return (
    <View style={inset}>
      {names.length > 0 && <Text style={styles.messageStyle}>{names.join('\n')}</Text>}
      {time}
    </View>
  );
}
