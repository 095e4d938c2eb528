import { memo } from 'react';
import { useSelector } from 'react-redux';
import { BulletinPostCard } from '@/board/card/BulletinPostCard';
import { POST_TYPES } from '@/client/constants/posts';
import type { PostRecord } from '@/client/records';
import { isPostEphemeral, isSystemMessage } from '@/entities/posts/helpers';
import { getPost } from '@/entities/posts/selectors';
import { PostItem } from '@/posts/row/PostItem';
import type { StoreState } from '@/store/state';

export type SearchResultPostProps = {
  postId: string;
  /** Shows the post among those around it. */
  previewPost: (post: PostRecord) => void;
  onHashtagPress?: (hashtag: string) => void;
  onPermalinkPress: (postId: string, teamName: string) => void;
  highlightPinnedOrFlagged?: boolean;
  skipFlaggedHeader?: boolean;
  skipPinnedHeader?: boolean;
};

/** A card says nothing of answers, stickers, notices and what was deleted. */
const hasCard = (post: PostRecord): boolean =>
  !post.root_id && post.type !== POST_TYPES.STICKER_POST && !isSystemMessage(post) && !isPostEphemeral(post);

/** A found post: a card that leads to its thread, or for what has none, a row that leads to the post. */
export const SearchResultPost = memo(function SearchResultPost(props: SearchResultPostProps) {
  const { postId, previewPost, onHashtagPress, onPermalinkPress } = props;
  const isCard = useSelector((state: StoreState) => {
    const post = getPost(state, postId);
    return post && hasCard(post);
  });
  if (isCard === undefined) return null;
  const presses = { onHashtagPress, onPermalinkPress };
  if (isCard) return <BulletinPostCard postId={postId} {...presses} />;
  return (
    <PostItem
      postId={postId}
      isSearchResult
      onPress={previewPost}
      highlightPinnedOrFlagged={props.highlightPinnedOrFlagged}
      skipFlaggedHeader={props.skipFlaggedHeader}
      skipPinnedHeader={props.skipPinnedHeader}
      {...presses}
    />
  );
});
