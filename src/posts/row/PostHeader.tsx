import { View } from 'react-native';
import { useDispatch } from 'react-redux';
import type { Dispatch, PlainThunk } from '@/client/actions/types';
import { AppConfig } from '@/config';
import { isChannelReadOnlyById } from '@/entities/channels/selectors';
import { fromAutoResponder, isPostPendingOrFailed, isSystemMessage } from '@/entities/posts/helpers';
import { isGuest } from '@/entities/users/helpers';
import { useIntl } from '@/i18n/IntlProvider';
import { t } from '@/i18n/t';
import { Text } from '@/platform/text';
import type { PostBinding } from '@/posts/row/usePostBinding';
import { useProfilePress } from '@/posts/row/useProfilePress';
import { isMadeByWebhook } from '@/posts/row/webhook';
import { insertToDraft } from '@/shell/chat/channel';
import { BotTag, GuestTag, Tag } from '@/ui/people/Tag';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

export type PostHeaderProps = { row: PostBinding; shouldRenderReplyButton?: boolean; renderReplies?: boolean };

/** The name of a post's author, with at most one tag. */
export function PostHeader(props: PostHeaderProps) {
  const { post, theme } = props.row;
  const style = getStyleSheet(theme);
  return (
    <View style={[style.row, isPostPendingOrFailed(post) && style.pending]}>
      <AuthorName {...props} />
      <AuthorTag {...props.row} />
    </View>
  );
}

function AuthorName({ row, shouldRenderReplyButton, renderReplies }: PostHeaderProps) {
  const { post, theme, author, isBlocked } = row;
  const intl = useIntl();
  const style = getStyleSheet(theme);
  const pressName = useNamePress(row);

  const isIntegration = fromAutoResponder(post) || isMadeByWebhook(post);
  const hasReplyButton = shouldRenderReplyButton || (renderReplies && row.hasReplies);
  const nameStyle = [style.name, hasReplyButton && (isIntegration || author?.is_bot) && style.narrow];
  const displayName = isBlocked ? intl.formatMessage({ id: 'post_info.blocked_user' }) : row.displayName;

  if (isIntegration) {
    const override = row.overridesName ? post.props?.override_username : '';
    return (
      <Text numberOfLines={1} style={nameStyle}>
        {typeof override === 'string' && override ? override : displayName}
      </Text>
    );
  }
  if (isSystemMessage(post) || !displayName) {
    const message = isSystemMessage(post) ? { id: t('post_info.system') } : { id: t('channel_loader.someone') };
    return (
      <Text numberOfLines={1} style={style.name}>
        {intl.formatMessage(message)}
      </Text>
    );
  }
  return (
    <Text
      {...noStop}
      numberOfLines={1}
      accessibilityRole="link"
      onPress={pressName}
      style={[nameStyle, isBlocked && style.blocked]}
    >
      {displayName}
    </Text>
  );
}

/** The Tab key stops once for a whole list. The type of texts leaves this out. */
const noStop: object = { tabIndex: -1 };

/** Opens the author's profile or, where the app is set up so, names them in the message that is being written. */
function useNamePress({ post, author }: PostBinding): () => void {
  const dispatch = useDispatch<Dispatch>();
  const viewUserProfile = useProfilePress(post.user_id);
  if (!AppConfig.ExperimentalUsernamePressIsMention) return viewUserProfile;
  const mentionOrView: PlainThunk = (_, getState) => {
    if (isChannelReadOnlyById(getState(), post.channel_id)) viewUserProfile();
    else if (author?.username) void dispatch(insertToDraft(`@${author.username} `));
  };
  return () => dispatch(mentionOrView);
}

function AuthorTag({ post, theme, author }: PostBinding) {
  const isAutomatic = fromAutoResponder(post);
  if (isMadeByWebhook(post) || author?.is_bot) return <BotTag theme={theme} />;
  if (isSystemMessage(post) && !isAutomatic) return null;
  if (isGuest(author)) return <GuestTag theme={theme} />;
  if (!isAutomatic) return null;
  return <Tag id="post_info.auto_responder" theme={theme} />;
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: { alignItems: 'center', flexDirection: 'row', marginTop: 10, marginBottom: 3 },
  pending: { opacity: 0.5 },
  name: { color: colors.textHighlighted, fontSize: 14, fontWeight: '700', marginRight: 5, maxWidth: '60%' },
  narrow: { maxWidth: '50%' },
  blocked: { color: colors.textDisabled },
}));
