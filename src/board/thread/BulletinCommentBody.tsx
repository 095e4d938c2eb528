import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { VoteButtons } from '@/board/votes/VoteButtons';
import type { PostRecord } from '@/client/records';
import { isSystemMessage } from '@/entities/posts/helpers';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { PostParts } from '@/posts/parts/PostParts';
import { getMessageStyles } from '@/posts/row/message-styles';
import { recordOpeningTime } from '@/posts/row/opening-time';
import { PostText } from '@/posts/row/PostText';
import { PostTime } from '@/posts/row/PostTime';
import { RetryButton } from '@/posts/row/RetryButton';
import { getSendingState } from '@/posts/row/sending';
import { renderSystemMessage } from '@/posts/row/system-message';
import { getClock } from '@/ui/dates/clock';
import { FormattedText } from '@/ui/FormattedText';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

export type BulletinCommentBodyProps = {
  post: PostRecord;
  isBlocked: boolean;
  isLastPost?: boolean;
  onPress: () => void;
  onPermalinkPress?: (postId: string, teamName: string) => void;
  onPressReply: () => void;
  onFailedPostPress: () => void;
  onOptionsPress: () => void;
};

/** What a comment says, always in full, and what can be done with it. */
export function BulletinCommentBody(props: BulletinCommentBodyProps) {
  const { post, isBlocked, isLastPost, onPress } = props;
  const sending = getSendingState(post, Date.now());
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const clock = useSelector(getClock);
  const style = getStyleSheet(theme);

  const styles = getMessageStyles(theme, 'comment', isSystemMessage(post));
  const composed = renderSystemMessage({ postType: post.type, postProps: post.props, onPress }, styles, intl);
  if (composed) return composed;

  return (
    <>
      {isBlocked ? (
        <FormattedText id="post_body.blocked" values={{ count: 1 }} style={style.blocked} />
      ) : (
        <PostParts
          post={post}
          place="comment"
          theme={theme}
          styles={styles}
          isFailed={sending === 'failed'}
          onHold={props.onOptionsPress}
          onPermalinkPress={props.onPermalinkPress}
          words={
            <PostText
              post={post}
              styles={styles}
              isUnsent={sending !== 'sent'}
              onLayout={isLastPost ? recordOpeningTime : undefined}
              onPermalinkPress={props.onPermalinkPress}
              onPress={onPress}
            />
          }
          // The card tells the age of the comment itself.
          time={
            post.file_ids?.length ? (
              <PostTime value={post.create_at} clock={clock} isOwnerPost={false} theme={theme} />
            ) : null
          }
        />
      )}
      <View style={style.actions}>
        <View style={style.votes}>
          <VoteButtons post={post} theme={theme} />
        </View>
        <Touchable testID="comment-reply" onPress={props.onPressReply} style={style.action}>
          <AmbrellIcon name="reply-corner-left-regular" size={16} color={theme.colors.textDisabled} />
          <FormattedText id="mobile.bulletin.comment.reply" style={style.label} />
        </Touchable>
        {sending === 'failed' ? (
          <RetryButton size={18} onPress={props.onFailedPostPress} style={style.last} />
        ) : (
          <Touchable
            testID="comment-options"
            accessibilityLabel={intl.formatMessage({ id: 'referral.action.more' })}
            onPress={props.onOptionsPress}
            style={style.last}
          >
            <AmbrellIcon name="more-menu-horizontal" size={16} color={theme.colors.textDisabled} />
          </Touchable>
        )}
      </View>
    </>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  blocked: { fontSize: 14, color: colors.textDisabled },
  actions: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginTop: 4 },
  votes: { flexBasis: 140, flexDirection: 'row' },
  action: { flexDirection: 'row', alignItems: 'center', minHeight: 44, paddingHorizontal: 8 },
  label: { ...Typography.Mini, fontWeight: '500', color: colors.textDisabled, marginLeft: 8 },
  last: { width: 44, minHeight: 44, alignItems: 'flex-end', justifyContent: 'center' },
}));
