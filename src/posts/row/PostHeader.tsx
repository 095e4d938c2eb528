import { useState } from 'react';
import { View } from 'react-native';
import { shallowEqual, useSelector } from 'react-redux';
import type { PostRecord, UserRecord } from '@/client/records';
import { getConfig } from '@/entities/general/selectors';
import { fromAutoResponder, isPostPendingOrFailed, isSystemMessage } from '@/entities/posts/helpers';
import { makeGetCommentCountForPost } from '@/entities/posts/selectors';
import { getTeammateNameDisplaySetting, getTheme } from '@/entities/preferences/selectors';
import { displayUsername, isGuest } from '@/entities/users/helpers';
import { getUser } from '@/entities/users/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { isMadeByWebhook } from '@/posts/row/webhook';
import type { StoreState } from '@/store/state';
import { BotTag, GuestTag, Tag } from '@/ui/people/Tag';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

export type PostHeaderProps = {
  post: PostRecord;
  isBlocked?: boolean;
  shouldRenderReplyButton?: boolean;
  renderReplies?: boolean;
  onUsernamePress?: (username: string) => void;
};

/** The name of a post's author, with at most one tag. */
export function PostHeader(props: PostHeaderProps) {
  const { post } = props;
  const style = getStyleSheet(useSelector(getTheme));
  const author = useSelector((state: StoreState) => getUser(state, post.user_id));
  return (
    <View style={[style.row, isPostPendingOrFailed(post) && style.pending]}>
      <AuthorName {...props} author={author} />
      <AuthorTag post={post} author={author} />
    </View>
  );
}

type Author = { author: UserRecord | undefined };

function AuthorName(props: PostHeaderProps & Author) {
  const { post, author, isBlocked, shouldRenderReplyButton, renderReplies, onUsernamePress } = props;
  const intl = useIntl();
  const style = getStyleSheet(useSelector(getTheme));
  const [getCommentCount] = useState(makeGetCommentCountForPost);
  const { overridesName, nameDisplay, hasComments } = useSelector(
    (state: StoreState) => ({
      overridesName: getConfig(state).EnablePostUsernameOverride === 'true',
      nameDisplay: getTeammateNameDisplaySetting(state),
      hasComments: getCommentCount(state, { post }) > 0,
    }),
    shallowEqual,
  );

  const isAutomatic = fromAutoResponder(post);
  const isIntegration = isAutomatic || isMadeByWebhook(post);
  const hasReplyButton = shouldRenderReplyButton || (renderReplies && hasComments);
  const isNarrow = hasReplyButton && (isIntegration || author?.is_bot);
  const nameStyle = [style.name, isNarrow && style.narrow];
  const displayName = isBlocked
    ? intl.formatMessage({ id: 'post_info.blocked_user', defaultMessage: 'Blocked User' })
    : author
      ? displayUsername(author, nameDisplay)
      : '';

  if (isIntegration) {
    const { override_username: override } = post.props ?? {};
    const name = overridesName && typeof override === 'string' && override ? override : displayName;
    return (
      <Text numberOfLines={1} style={nameStyle}>
        {name}
      </Text>
    );
  }
  if (isSystemMessage(post) || !displayName) {
    const message = isSystemMessage(post)
      ? { id: 'post_info.system', defaultMessage: 'Zarn' }
      : { id: 'channel_loader.someone', defaultMessage: 'Someone' };
    return (
      <Text numberOfLines={1} style={style.name}>
        {intl.formatMessage(message)}
      </Text>
    );
  }
  return (
    <Text
      numberOfLines={1}
      accessibilityRole={onUsernamePress && 'link'}
      onPress={onUsernamePress && (() => author?.username && onUsernamePress(author.username))}
      style={[nameStyle, isBlocked && style.blocked]}
    >
      {displayName}
    </Text>
  );
}

function AuthorTag({ post, author }: { post: PostRecord } & Author) {
  const theme = useSelector(getTheme);
  const isAutomatic = fromAutoResponder(post);
  if (isMadeByWebhook(post) || author?.is_bot) return <BotTag theme={theme} />;
  if (isSystemMessage(post) && !isAutomatic) return null;
  if (isGuest(author)) return <GuestTag theme={theme} />;
  if (!isAutomatic) return null;
  return <Tag id="post_info.auto_responder" defaultMessage="AUTOMATIC REPLY" theme={theme} />;
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: { alignItems: 'center', flexDirection: 'row', marginTop: 10, marginBottom: 3 },
  pending: { opacity: 0.5 },
  name: { color: colors.textHighlighted, fontSize: 14, fontWeight: '700', marginRight: 5, maxWidth: '60%' },
  narrow: { maxWidth: '50%' },
  blocked: { color: colors.textDisabled },
}));
