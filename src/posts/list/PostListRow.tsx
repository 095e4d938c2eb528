import { memo, useState } from 'react';
import { useSelector } from 'react-redux';
import { getDateForDateLine, isCombinedUserActivityPost, isDateLine, isStartOfNewMessages } from '@/posts/list/row-ids';
import { makeGenerateCombinedPost } from '@/posts/notices/user-activity';
import { PostItem, type PostItemProps, type PostRowProps } from '@/posts/row/PostItem';
import type { StoreState } from '@/store/state';
import { DateSeparator } from '@/ui/dates/DateSeparator';
import { NewMessagesLine } from '@/ui/dates/NewMessagesLine';

type PostListRowProps = Pick<PostRowProps, 'previousPostId' | 'nextPostId'> & {
  rowId: string;
  highlight: boolean;
  /** For the line above new messages. */
  moreMessages: boolean;
  /** The same for all rows of a list. */
  rowProps: PostRowProps;
};

/** One row of a list of posts, drawn again only when it or its neighbours change. */
export const PostListRow = memo(function PostListRow({
  rowId,
  highlight,
  moreMessages,
  rowProps,
  ...neighbours
}: PostListRowProps) {
  if (isStartOfNewMessages(rowId)) return <NewMessagesLine moreMessages={moreMessages} />;
  if (isDateLine(rowId)) return <DateSeparator date={getDateForDateLine(rowId)} />;
  const common = { ...rowProps, ...neighbours };
  if (isCombinedUserActivityPost(rowId)) return <CombinedPost combinedId={rowId} {...common} />;
  return <PostItem postId={rowId} highlight={highlight} isLastPost={neighbours.nextPostId === null} {...common} />;
});

function CombinedPost({ combinedId, ...props }: PostItemProps & { combinedId: string }) {
  const [getCombinedPost] = useState(makeGenerateCombinedPost);
  const post = useSelector((state: StoreState) => getCombinedPost(state, combinedId));
  return <PostItem post={post} postId={combinedId} {...props} />;
}
