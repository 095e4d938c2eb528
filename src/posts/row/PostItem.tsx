import { useRef } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { Posts } from '@/client/constants/posts';
import type { PostRecord } from '@/client/records';
import { usePreventDoubleTap } from '@/common/timing';
import { AppConfig } from '@/config';
import { removePost } from '@/entities/posts/actions';
import { fromAutoResponder, isPostEphemeral, isPostPendingOrFailed, isSystemMessage } from '@/entities/posts/helpers';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { dismiss } from '@/platform/keyboard';
import type { Config as ManagedConfig } from '@/platform/managedConfig/types';
import { FeedbackTouchable } from '@/platform/touch';
import { showRetrySheet } from '@/posts/post-sheets';
import { PostBody, type PostBodyHandle } from '@/posts/row/PostBody';
import { PostHeader } from '@/posts/row/PostHeader';
import { PostPreHeader } from '@/posts/row/PostPreHeader';
import { PostProfilePicture } from '@/posts/row/PostProfilePicture';
import { type PostBinding, usePostBinding } from '@/posts/row/usePostBinding';
import { useTapOrHold } from '@/posts/row/useTapOrHold';
import { isThere } from '@/shell/navigation/known-screens';
import { goToScreen } from '@/shell/navigation/navigation';
import { insertToDraft } from '@/shell/views/channel';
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
  managedConfig?: ManagedConfig;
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
  const binding = usePostBinding(props);
  return binding && <PostRow {...props} {...binding} />;
}

function PostRow(props: PostItemProps & PostBinding) {
  const { post, isOwnerPost, isMerged, isBlocked, isFlagged, channelIsReadOnly } = props;
  const isReplyPost = isReply(props);
  const { highlight, highlightPinnedOrFlagged = true, skipFlaggedHeader, skipPinnedHeader } = props;
  const dispatch = useDispatch<Dispatch>();
  const style = getStyleSheet(useSelector(getTheme));
  const body = useRef<PostBodyHandle>(null);
  const handlePostPress = usePostPress(props);
  const viewUserProfile = useProfilePress(post.user_id);

  const touch = useTapOrHold(handlePostPress, () => body.current?.showPostOptions());

  const isNameMentioned = AppConfig.ExperimentalUsernamePressIsMention && !channelIsReadOnly;
  const mention = (username: string) => void dispatch(insertToDraft(`@${username} `));

  const isMarked = (isFlagged && !skipFlaggedHeader) || (post.is_pinned && !skipPinnedHeader);
  const tint = highlight ? style.highlight : isMarked && highlightPinnedOrFlagged ? style.marked : null;
  const hasHeading = !isOwnerPost && !isMerged;
  return (
    <FeedbackTouchable testID="post" {...touch} style={[style.row, tint, paddingHorizontal(props.isLandscape)]}>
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
      <View style={[style.container, props.style, !isOwnerPost && isMerged && style.merged]}>
        {!isOwnerPost && isMerged && <View style={style.gutter} />}
        {hasHeading && (
          <View style={[style.picture, isPostPendingOrFailed(post) && style.pending]}>
            <PostProfilePicture post={post} isUserBlocked={isBlocked} onViewUserProfile={viewUserProfile} />
          </View>
        )}
        <View style={style.rightColumn}>
          {hasHeading && (
            <PostHeader
              post={post}
              isBlocked={isBlocked}
              shouldRenderReplyButton={props.shouldRenderReplyButton}
              renderReplies={props.renderReplies}
              onUsernamePress={isNameMentioned ? mention : viewUserProfile}
            />
          )}
          <PostBody
            ref={body}
            post={post}
            commentedOnPost={props.commentedOnPost}
            highlight={highlight}
            isBlocked={isBlocked}
            isFlagged={isFlagged}
            isLastPost={props.isLastPost}
            isOwnerPost={isOwnerPost}
            isReplyPost={isReplyPost}
            location={props.location}
            managedConfig={props.managedConfig}
            replyBarStyle={
              isReplyPost && [
                style.replyBar,
                props.isLastReply && style.replyBarLast,
                props.isCommentMention && style.commentMention,
              ]
            }
            showFullDate={props.showFullDate}
            showLongPost={props.showLongPost}
            onFailedPostPress={() => dispatch(showRetrySheet(post))}
            onHashtagPress={props.onHashtagPress}
            onPermalinkPress={props.onPermalinkPress}
            onPress={touch.onPress}
          />
          {/* The reactions stand here, except in search results and in the card of a long post. */}
        </View>
      </View>
    </FeedbackTouchable>
  );
}

/** A deleted reply is still one; a hint that only this device shows is not. */
const isReply = ({ post, renderReplies }: PostItemProps & PostBinding): boolean =>
  Boolean(renderReplies && post.root_id) && (post.state === Posts.POST_DELETED || !isPostEphemeral(post));

/** What a tap does depends on whether the post can be answered. Hints and deleted posts go away. */
function usePostPress({ post, onPress, onReplyPress, commentedOnPost, showLongPost }: PostItemProps & PostBinding) {
  const dispatch = useDispatch<Dispatch>();
  return () => {
    const isAnswerable = post.state !== Posts.POST_DELETED && (fromAutoResponder(post) || !isSystemMessage(post));
    if (onPress && isAnswerable && !isPostPendingOrFailed(post)) onPress(post);
    else if (onReplyPress && isAnswerable) onReplyPress(commentedOnPost);
    else if (isPostEphemeral(post) && !showLongPost) dispatch(removePost(post));
  };
}

function useProfilePress(userId: string): (() => void) | undefined {
  const intl = useIntl();
  const viewUserProfile = usePreventDoubleTap(() => {
    dismiss();
    requestAnimationFrame(() => {
      const title = intl.formatMessage({ id: 'mobile.routes.user_profile', defaultMessage: 'Profile' });
      void goToScreen('UserProfile', title, { userId });
    });
  });
  return isThere('UserProfile') ? viewUserProfile : undefined;
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: { overflow: 'hidden', width: '100%' },
  highlight: { backgroundColor: changeOpacity(colors.secondaryMain, 0.5) },
  marked: { backgroundColor: changeOpacity(colors.secondaryMain, 0.2) },
  container: { flexDirection: 'row' },
  merged: { marginTop: 0 },
  preHeader: { flex: 1, flexDirection: 'column', marginLeft: 2 },
  gutter: { marginBottom: 10, marginLeft: 47, marginRight: 10, marginTop: 10 },
  // The pictures of people are wider by the edge of their status.
  picture: { marginBottom: 5, marginLeft: 12, marginRight: 11, marginTop: 10, minWidth: 34 },
  pending: { opacity: 0.5 },
  rightColumn: { flex: 1, flexDirection: 'column', marginRight: 12 },
  replyBar: {
    backgroundColor: colors.textHighlighted,
    flexBasis: 3,
    marginLeft: 1,
    marginRight: 7,
    opacity: 0.4,
    width: 3,
  },
  replyBarLast: { paddingBottom: 10 },
  commentMention: { backgroundColor: colors.secondaryMain, opacity: 1 },
}));
