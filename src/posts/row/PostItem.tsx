import { type StyleProp, View, type ViewStyle } from 'react-native';
import { useDispatch } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { Posts } from '@/client/constants/posts';
import type { PostRecord } from '@/client/records';
import { removePost } from '@/entities/posts/actions';
import { fromAutoResponder, isPostEphemeral, isPostPendingOrFailed, isSystemMessage } from '@/entities/posts/helpers';
import { PostReactions } from '@/posts/parts/PostReactions';
import { PERMALINK, replyInChannel, showPostOptions } from '@/posts/post-sheets';
import { PostBody } from '@/posts/row/PostBody';
import { PostHeader } from '@/posts/row/PostHeader';
import { PostPreHeader } from '@/posts/row/PostPreHeader';
import { PostProfilePicture } from '@/posts/row/PostProfilePicture';
import { PressableRow } from '@/posts/row/PressableRow';
import { type PostBinding, usePostBinding } from '@/posts/row/usePostBinding';
import { useProfilePress } from '@/posts/row/useProfilePress';
import { useTapOrHold } from '@/posts/row/useTapOrHold';
import { replyPostAction } from '@/shell/chat/post';
import { paddingHorizontal } from '@/ui/layout/insets';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';

/** What a list hands on to each of its rows. */
export type PostRowProps = {
  /** The rows around this one, of any kind; null at the end of the list. */
  previousPostId?: string | null;
  nextPostId?: string | null;
  /** Shows which posts belong to one thread. */
  renderReplies?: boolean;
  isSearchResult?: boolean;
  highlightPinnedOrFlagged?: boolean;
  shouldRenderReplyButton?: boolean;
  /** Where the list is, such as "thread". */
  location?: string;
  onPress?: (post: PostRecord) => void;
  onHashtagPress?: (hashtag: string) => void;
  onPermalinkPress?: (postId: string, teamName: string) => void;
};

export type PostItemProps = PostRowProps & {
  postId?: string;
  /** In place of the stored post. */
  post?: PostRecord;
  highlight?: boolean;
  /** The newest row of its list. */
  isLastPost?: boolean;
  skipFlaggedHeader?: boolean;
  skipPinnedHeader?: boolean;
  showFullDate?: boolean;
  /** Shows the whole message, in the card of a long post. */
  showLongPost?: boolean;
  onReplyPress?: (commentedOnPost: PostRecord | null) => void;
  style?: StyleProp<ViewStyle>;
};

/** One post of a list. */
export function PostItem(props: PostItemProps) {
  const row = usePostBinding(props);
  return row && <PostRow {...props} row={row} />;
}

type RowProps = PostItemProps & { row: PostBinding };

function PostRow(props: RowProps) {
  const { row, skipFlaggedHeader, skipPinnedHeader, highlightPinnedOrFlagged = true } = props;
  const { post, theme, isOwnerPost, isMerged, isBlocked, isFlagged } = row;
  const dispatch = useDispatch<Dispatch>();
  const style = getStyleSheet(theme);
  const openOptions = () => {
    const { location } = props;
    const isInChannel = !props.isSearchResult && !props.showLongPost && location !== PERMALINK;
    const handleReplyPost = () => dispatch(isInChannel ? replyPostAction(post.id) : replyInChannel(post));
    dispatch(showPostOptions(post, { location, handleReplyPost }));
  };
  const presses = useTapOrHold(usePostPress(props), openOptions);

  const isMarked = (isFlagged && !skipFlaggedHeader) || (post.is_pinned && !skipPinnedHeader);
  const tint = props.highlight ? style.highlight : isMarked && highlightPinnedOrFlagged ? style.marked : null;
  return (
    <PressableRow
      testID="post"
      isNewest={props.nextPostId === null}
      theme={theme}
      {...presses}
      style={[style.row, tint, paddingHorizontal(row.isLandscape)]}
    >
      {isMarked && (
        <PostPreHeader
          isConsecutive={isMerged}
          isFlagged={isFlagged}
          isBlocked={isBlocked}
          isPinned={post.is_pinned}
          rightColumnStyle={style.preHeader}
          skipFlaggedHeader={skipFlaggedHeader}
          skipPinnedHeader={skipPinnedHeader}
        />
      )}
      <View style={[style.container, props.style]}>
        {!isOwnerPost && (isMerged ? <View style={style.gutter} /> : <Picture row={row} />)}
        <View style={style.rightColumn}>
          {!isOwnerPost && !isMerged && (
            <PostHeader
              row={row}
              shouldRenderReplyButton={props.shouldRenderReplyButton}
              renderReplies={props.renderReplies}
            />
          )}
          <PostBody {...props} {...presses} />
          {row.hasReactions && !props.isSearchResult && !props.showLongPost && (
            <PostReactions postId={post.id} isOwnerPost={isOwnerPost} theme={theme} />
          )}
        </View>
      </View>
    </PressableRow>
  );
}

function Picture({ row: { post, theme, isBlocked } }: { row: PostBinding }) {
  const style = getStyleSheet(theme);
  const viewUserProfile = useProfilePress(post.user_id);
  return (
    <View style={[style.picture, isPostPendingOrFailed(post) && style.pending]}>
      <PostProfilePicture post={post} isUserBlocked={isBlocked} onViewUserProfile={viewUserProfile} />
    </View>
  );
}

/** What a tap does depends on whether the post can be answered. Hints and deleted posts go away. */
function usePostPress({ row: { post, commentedOnPost }, onPress, onReplyPress, showLongPost }: RowProps) {
  const dispatch = useDispatch<Dispatch>();
  return () => {
    const isAnswerable = post.state !== Posts.POST_DELETED && (fromAutoResponder(post) || !isSystemMessage(post));
    if (onPress && isAnswerable && !isPostPendingOrFailed(post)) onPress(post);
    else if (onReplyPress && isAnswerable) onReplyPress(commentedOnPost);
    else if (isPostEphemeral(post) && !showLongPost) dispatch(removePost(post));
  };
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: { overflow: 'hidden', width: '100%' },
  highlight: { backgroundColor: changeOpacity(colors.secondaryMain, 0.5) },
  marked: { backgroundColor: changeOpacity(colors.secondaryMain, 0.2) },
  container: { flexDirection: 'row' },
  preHeader: { flex: 1, flexDirection: 'column', marginLeft: 2 },
  gutter: { marginBottom: 10, marginLeft: 47, marginRight: 10, marginTop: 10 },
  // The pictures of people are wider by the edge of their status.
  picture: { marginBottom: 5, marginLeft: 12, marginRight: 11, marginTop: 10, minWidth: 34 },
  pending: { opacity: 0.5 },
  rightColumn: { flex: 1, flexDirection: 'column', marginRight: 12 },
}));
