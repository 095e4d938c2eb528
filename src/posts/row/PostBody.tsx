import type { ReactElement } from 'react';
import { View } from 'react-native';
import { useDispatch } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { POST_TYPES, Posts } from '@/client/constants/posts';
import { isSystemMessage } from '@/entities/posts/helpers';
import { useIntl } from '@/i18n/IntlProvider';
import { isOnlyMediaLink } from '@/posts/parts/embeds';
import { PostParts } from '@/posts/parts/PostParts';
import { showRetrySheet } from '@/posts/post-sheets';
import { Bubble, bubbleInset } from '@/posts/row/Bubble';
import { CommentedOnPreview } from '@/posts/row/CommentedOnPreview';
import { getMessageStyles, type MessageStyles } from '@/posts/row/message-styles';
import type { PostItemProps } from '@/posts/row/PostItem';
import { PostText } from '@/posts/row/PostText';
import { PostTime } from '@/posts/row/PostTime';
import { RetryButton } from '@/posts/row/RetryButton';
import { SeenCount } from '@/posts/row/SeenCount';
import { ShowMoreButton } from '@/posts/row/ShowMoreButton';
import { renderSystemMessage } from '@/posts/row/system-message';
import { useLongPost } from '@/posts/row/useLongPost';
import type { PostBinding } from '@/posts/row/usePostBinding';
import { FormattedText } from '@/ui/FormattedText';
import { HeardText } from '@/ui/HeardText';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

/** The inputs of the row, what it has read from the store, and what its presses do. */
export type PostBodyProps = Omit<PostItemProps, 'onPress'> & {
  row: PostBinding;
  onPress: () => void;
  onHold: () => void;
};

/** What a post says, in its bubble, with its time. */
export function PostBody(props: PostBodyProps) {
  const { row, isLastPost } = props;
  const { post, theme, isOwnerPost, isMerged, sending } = row;
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const style = getStyleSheet(theme);
  const styles = getMessageStyles(theme, isOwnerPost ? 'own' : 'others', isSystemMessage(post));

  const composed = renderSystemMessage(
    { postType: post.type, postProps: post.props, onPress: props.onPress },
    styles,
    intl,
  );
  if (composed) return <View style={style.system}>{composed}</View>;

  const notice = renderNotice(row, styles);
  const hasMedia = !notice && (Boolean(post.file_ids?.length) || isOnlyMediaLink(post));
  return (
    <View style={[style.row, isOwnerPost && style.ownRow]}>
      {isOwnerPost && <HeardText>{intl.formatMessage({ id: 'combined_system_message.you' })}</HeardText>}
      {isMerged && !isOwnerPost && !row.isBlocked && <HeardText>{row.displayName}</HeardText>}
      <Bubble
        color={getBubbleColor(row)}
        isOwnerPost={isOwnerPost}
        hasMedia={hasMedia}
        replyBarStyle={row.isReplyPost && getReplyBarStyle(row)}
      >
        {notice ?? <Content {...props} styles={styles} inset={hasMedia ? bubbleInset : undefined} />}
      </Bubble>
      {isLastPost && sending === 'sent' && <SeenCount post={post} theme={theme} />}
      {sending === 'failed' && (
        <RetryButton size={25} onPress={() => dispatch(showRetrySheet(post))} style={style.retry} />
      )}
    </View>
  );
}

function Content(props: PostBodyProps & { styles: MessageStyles; inset?: typeof bubbleInset }) {
  const { row, styles, inset, onPress, onHashtagPress, onPermalinkPress } = props;
  const { post, theme, isOwnerPost, isReplyPost, commentedOnPost, sending } = row;
  const { isLongPost, openLongPost, onLayout } = useLongPost(props);
  const presses = { onHashtagPress, onPermalinkPress };
  const words = (post.message || post.type) && (
    <>
      <PostText
        post={post}
        styles={styles}
        isLongPost={isLongPost}
        isReplyPost={isReplyPost}
        isUnsent={sending !== 'sent'}
        onLayout={onLayout}
        onPress={onPress}
        {...presses}
      />
      {isLongPost && (
        <ShowMoreButton highlight={props.highlight} backgroundColor={getBubbleColor(row)} onPress={openLongPost} />
      )}
    </>
  );
  return (
    <>
      {commentedOnPost && (
        <CommentedOnPreview commentedOnPost={commentedOnPost} isOwnerPost={isOwnerPost} style={inset} />
      )}
      <PostParts
        post={post}
        place="row"
        theme={theme}
        styles={styles}
        inset={inset}
        isReplyPost={isReplyPost}
        isFailed={sending === 'failed'}
        onHold={props.onHold}
        {...presses}
        words={words || null}
        time={
          <PostTime
            value={post.create_at}
            clock={row.clock}
            isOwnerPost={isOwnerPost}
            showFullDate={props.showFullDate}
            theme={theme}
          />
        }
      />
    </>
  );
}

/** What stands in place of all that a post holds. */
function renderNotice(
  { post, theme, isOwnerPost, isBlocked }: PostBinding,
  styles: MessageStyles,
): ReactElement | null {
  if (post.state === Posts.POST_DELETED) {
    return <FormattedText id="post_body.deleted" style={styles.messageStyle} />;
  }
  if (!isBlocked) return null;
  const style = getStyleSheet(theme);
  return (
    <FormattedText
      id="post_body.blocked"
      values={{ count: 1 }}
      style={[styles.messageStyle, isOwnerPost ? style.ownBlocked : style.blocked]}
    />
  );
}

function getBubbleColor({ post, theme, isOwnerPost, sending }: PostBinding): string {
  if (post.type === POST_TYPES.STICKER_POST && !post.props.stickerId) return 'transparent';
  const { layoutTop, secondaryDark, stateNegative } = theme.colors;
  if (!isOwnerPost) return layoutTop;
  return sending === 'failed' ? stateNegative : secondaryDark;
}

function getReplyBarStyle({ theme, isOwnerPost, isLastReply, isCommentMention }: PostBinding) {
  const style = getStyleSheet(theme);
  return [
    style.replyBar,
    isOwnerPost ? style.ownReplyBar : style.othersReplyBar,
    isLastReply && style.lastReplyBar,
    isCommentMention && style.mentionBar,
  ];
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: { alignItems: 'flex-start', flexDirection: 'row', width: '100%' },
  ownRow: { alignItems: 'flex-end', flexDirection: 'row-reverse' },
  system: { marginBottom: 8 },
  blocked: { color: colors.textDisabled, fontWeight: '700' },
  ownBlocked: { color: colors.absoluteLight, fontWeight: '700' },
  retry: { alignSelf: 'center', marginLeft: 10 },
  replyBar: { flexBasis: 3, marginLeft: 1, marginRight: 7, opacity: 0.4, width: 3 },
  ownReplyBar: { backgroundColor: colors.absoluteLight },
  othersReplyBar: { backgroundColor: colors.stateInfo },
  lastReplyBar: { paddingBottom: 10 },
  mentionBar: { opacity: 1 },
}));
