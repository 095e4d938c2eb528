import { type Ref, useImperativeHandle, useState } from 'react';
import { Image, type LayoutChangeEvent, type StyleProp, View, type ViewStyle } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { PostTypes } from '@/client/constants/posts';
import type { PostRecord } from '@/client/records';
import { usePreventDoubleTap } from '@/common/timing';
import { isEdited } from '@/entities/posts/helpers';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import type { Config as ManagedConfig } from '@/platform/managedConfig/types';
import { Text } from '@/platform/text';
import { showPostOptions } from '@/posts/post-sheets';
import { Bubble } from '@/posts/row/Bubble';
import { CommentedOnPreview } from '@/posts/row/CommentedOnPreview';
import { getMessageStyles, type MessageLook } from '@/posts/row/message-styles';
import { recordOpeningTime } from '@/posts/row/opening-time';
import { PostText } from '@/posts/row/PostText';
import { RetryButton } from '@/posts/row/RetryButton';
import { ShowMoreButton } from '@/posts/row/ShowMoreButton';
import { renderSystemMessage } from '@/posts/row/system-message';
import { usePostBodyBinding } from '@/posts/row/usePostBodyBinding';
import { isThere } from '@/shell/navigation/known-screens';
import { showModalOverCurrentContext } from '@/shell/navigation/navigation';
import { replyPostAction } from '@/shell/views/post';
import { DATE_FORMAT, DateText } from '@/ui/dates/DateText';
import { TimeText, timeFormat } from '@/ui/dates/TimeText';
import { FormattedText } from '@/ui/FormattedText';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';

const SEEN = require('../../../assets/images/seen_indicator.png');

export type PostBodyHandle = { showPostOptions(): void };

export type PostBodyProps = {
  post: PostRecord;
  isOwnerPost: boolean;
  /** The root post, for a reply that begins a run. */
  commentedOnPost?: PostRecord | null;
  isReplyPost?: boolean;
  replyBarStyle?: StyleProp<ViewStyle>;
  isBlocked?: boolean;
  isFlagged?: boolean;
  isLastPost?: boolean;
  highlight?: boolean;
  showFullDate?: boolean;
  showLongPost?: boolean;
  userTimezone?: string;
  militaryTime?: boolean;
  location?: string;
  managedConfig?: ManagedConfig;
  onFailedPostPress?: () => void;
  onPress?: () => void;
  onHashtagPress?: (hashtag: string) => void;
  onPermalinkPress?: (postId: string, teamName: string) => void;
  ref?: Ref<PostBodyHandle>;
};

/** What a post says, in its bubble, with its time. */
export function PostBody(props: PostBodyProps) {
  const { post, isOwnerPost, isBlocked = false, isLastPost = false } = props;
  const dispatch = useDispatch<Dispatch>();
  const binding = usePostBodyBinding(post);
  const { hasBeenDeleted, isSystem, sending, lastPostSeenCount } = binding;
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const look: MessageLook = isOwnerPost ? 'own' : 'others';
  const { messageStyle } = getMessageStyles(theme, look, isSystem);
  useImperativeHandle(props.ref, () => ({
    showPostOptions: () => {
      const handleReplyPost = (rootId: string) => dispatch(replyPostAction(rootId));
      dispatch(showPostOptions(post, { isFlagged: props.isFlagged, location: props.location, handleReplyPost }));
    },
  }));

  const composed = renderSystemMessage(
    { postType: post.type, postProps: post.props, onPress: props.onPress },
    // Without a bubble round it.
    getMessageStyles(theme, 'others', isSystem),
    intl,
  );
  if (composed) return composed;

  const isEmpty = post.type === PostTypes.STICKER_POST && !post.props.stickerId;
  const { secondaryDark, stateNegative, layoutTop } = theme.colors;
  const bubbleColor = !isOwnerPost ? layoutTop : sending === 'failed' ? stateNegative : secondaryDark;
  return (
    <View style={[style.row, isOwnerPost && style.ownRow]}>
      <Bubble
        color={isEmpty ? 'transparent' : bubbleColor}
        isOwnerPost={isOwnerPost}
        replyBarStyle={props.replyBarStyle && [props.replyBarStyle, isOwnerPost ? style.ownBar : style.othersBar]}
      >
        {hasBeenDeleted || isBlocked ? (
          <Notice hasBeenDeleted={hasBeenDeleted} isOwnerPost={isOwnerPost} messageStyle={messageStyle} />
        ) : (
          <Content
            {...props}
            bubbleColor={bubbleColor}
            deviceHeight={binding.deviceHeight}
            isUnsent={sending !== 'sent'}
            isAddMemberPrompt={binding.isPostAddChannelMember}
          />
        )}
      </Bubble>
      {isLastPost && lastPostSeenCount > 0 && (
        <View style={style.seen}>
          <Image source={SEEN} style={style.seenIcon} />
          <Text style={style.seenCount}>{lastPostSeenCount}</Text>
        </View>
      )}
      {sending === 'failed' && <RetryButton size={25} onPress={props.onFailedPostPress} style={style.retry} />}
      {/* Under the newest post stand the files of the draft while they are uploaded. */}
    </View>
  );
}

type NoticeProps = { hasBeenDeleted: boolean; isOwnerPost: boolean; messageStyle: object };

function Notice({ hasBeenDeleted, isOwnerPost, messageStyle }: NoticeProps) {
  const style = getStyleSheet(useSelector(getTheme));
  if (hasBeenDeleted) {
    return <FormattedText id="post_body.deleted" defaultMessage="(message deleted)" style={messageStyle} />;
  }
  return (
    <FormattedText
      id="post_body.blocked"
      defaultMessage="BLOCKED MESSAGES"
      values={{ count: 1 }}
      style={[messageStyle, style.blocked, isOwnerPost && style.ownBlocked]}
    />
  );
}

type ContentProps = PostBodyProps & {
  bubbleColor: string;
  deviceHeight: number;
  isUnsent: boolean;
  isAddMemberPrompt: boolean;
};

function Content(props: ContentProps) {
  const { post, isOwnerPost, commentedOnPost } = props;
  const { isLongPost, measurePost } = useLength(props);
  const openLongPost = usePreventDoubleTap(() => {
    const { managedConfig, onHashtagPress, onPermalinkPress } = props;
    const inputs = { postId: post.id, managedConfig, onHashtagPress, onPermalinkPress };
    void showModalOverCurrentContext('LongPost', inputs, BACKDROP);
  });
  return (
    <>
      {commentedOnPost && <CommentedOnPreview commentedOnPost={commentedOnPost} isOwnerPost={isOwnerPost} />}
      <PostText
        post={post}
        look={isOwnerPost ? 'own' : 'others'}
        isAddMemberPrompt={props.isAddMemberPrompt}
        isEdited={isEdited(post)}
        isLongPost={isLongPost}
        isReplyPost={props.isReplyPost}
        isUnsent={props.isUnsent}
        onLayout={measurePost}
        onHashtagPress={props.onHashtagPress}
        onPermalinkPress={props.onPermalinkPress}
        onPress={props.onPress}
      />
      {isThere('LongPost') && isLongPost && (
        <ShowMoreButton highlight={props.highlight} backgroundColor={props.bubbleColor} onPress={openLongPost} />
      )}
      {/* Link previews and the attachments of integrations stand here. */}
      {/* The post's files stand here, and with them the time. */}
      <PostTime {...props} />
    </>
  );
}

const BACKDROP = { layout: { backgroundColor: changeOpacity('#000', 0.2) } };

/** A message that fills most of the screen can be opened on its own. */
function useLength({ deviceHeight, showLongPost, isLastPost }: ContentProps) {
  const maxHeight = Math.round(0.6 * deviceHeight + 60);
  const [isLongPost, setLongPost] = useState(false);
  const measurePost = ({ nativeEvent }: LayoutChangeEvent) => {
    if (!showLongPost) setLongPost(nativeEvent.layout.height >= maxHeight);
    if (isLastPost) recordOpeningTime();
  };
  return { isLongPost, measurePost };
}

function PostTime({ post, isOwnerPost, showFullDate, userTimezone, militaryTime }: PostBodyProps) {
  const style = getStyleSheet(useSelector(getTheme));
  const textStyle = [style.time, isOwnerPost && style.ownTime];
  const hour12 = !militaryTime;
  const common = { value: post.create_at, timeZone: userTimezone, style: textStyle };
  return showFullDate ? (
    <DateText {...common} format={`${DATE_FORMAT} ${timeFormat(hour12)}`} />
  ) : (
    <TimeText {...common} hour12={hour12} />
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: { alignItems: 'flex-start', flexDirection: 'row', width: '100%' },
  ownRow: { alignItems: 'flex-end', flexDirection: 'row-reverse' },
  ownBar: { backgroundColor: colors.absoluteLight },
  othersBar: { backgroundColor: colors.stateInfo },
  blocked: { color: colors.textDisabled, fontWeight: '700' },
  ownBlocked: { color: colors.absoluteLight },
  time: {
    color: changeOpacity(colors.textDisabled, 0.63),
    fontSize: 12,
    fontWeight: '500',
    marginRight: 2,
    marginTop: 5,
    textAlign: 'right',
  },
  ownTime: { color: changeOpacity(colors.absoluteLight, 0.63) },
  seen: { alignItems: 'flex-start', flexDirection: 'row', margin: 5 },
  seenIcon: { height: 15, marginRight: 2, tintColor: colors.textDisabled, width: 15 },
  seenCount: { color: colors.textDisabled, fontSize: 12 },
  retry: { alignSelf: 'center', marginLeft: 10 },
}));
