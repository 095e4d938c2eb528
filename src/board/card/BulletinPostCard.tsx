import { memo } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { showBulletinOptions } from '@/board/bulletin-options';
import { BulletinLinkPreview } from '@/board/card/BulletinLinkPreview';
import { BulletinPostHeader } from '@/board/card/BulletinPostHeader';
import { CardActions } from '@/board/card/CardActions';
import { CompanyReviewPost } from '@/board/card/CompanyReviewPost';
import { PlainMessage } from '@/board/card/PlainMessage';
import { getPreviewedLink, getShownText } from '@/board/card/shown-text';
import { type BulletinPostBinding, useBulletinPostBinding } from '@/board/card/useBulletinPostBinding';
import { useThreadPress } from '@/board/card/useThreadPress';
import type { Dispatch } from '@/client/actions/types';
import type { PostRecord } from '@/client/records';
import { fromAutoResponder, isPostPendingOrFailed, isSystemMessage } from '@/entities/posts/helpers';
import { getTheme } from '@/entities/preferences/selectors';
import type { Theme } from '@/entities/preferences/theme';
import { useIntl } from '@/i18n/IntlProvider';
import { MarkdownView } from '@/markdown/view/MarkdownView';
import { Text } from '@/platform/text';
import { PostParts } from '@/posts/parts/PostParts';
import { showRetrySheet } from '@/posts/post-sheets';
import { getMessageStyles } from '@/posts/row/message-styles';
import { RetryButton } from '@/posts/row/RetryButton';
import { FormattedText } from '@/ui/FormattedText';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { Divider } from '@/ui/kit/Divider';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

export type BulletinPostCardProps = {
  postId?: string;
  /** In place of the post with that id. */
  post?: PostRecord;
  showFullPost?: boolean;
  /** The card stands above its comments. */
  isBulletinHeader?: boolean;
  /** Names the author first, and not the topic. */
  showUserProfile?: boolean;
  onPress?: () => void;
  onHashtagPress?: (hashtag: string) => void;
  onPermalinkPress?: (postId: string, teamName: string) => void;
};

/** Reviews of companies have a card of their own. */
const REVIEW = 'custom_review';

const isDrawn = ({ post, hasBeenDeleted }: BulletinPostBinding): boolean =>
  !hasBeenDeleted && !post.root_id && !fromAutoResponder(post) && !isSystemMessage(post);

/** A bulletin, as it stands in lists and above its comments. */
export const BulletinPostCard = memo(function BulletinPostCard(props: BulletinPostCardProps) {
  const binding = useBulletinPostBinding(props);
  if (!binding || !isDrawn(binding)) return null;
  if (binding.post.type === REVIEW) {
    return <CompanyReviewPost binding={binding} isBulletinHeader={props.isBulletinHeader} />;
  }
  return <Card {...props} binding={binding} />;
});

function Card({ binding, ...props }: BulletinPostCardProps & { binding: BulletinPostBinding }) {
  const { isBulletinHeader = false, showUserProfile = false } = props;
  const { post, isBlocked } = binding;
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);

  const goToThread = useThreadPress(post);
  const handlePress = () => !isBlocked && goToThread();
  const openOptions = () => dispatch(showBulletinOptions(post));

  return (
    <View
      testID={`bulletin-${post.id}`}
      role="article"
      style={[style.card, isPostPendingOrFailed(post) && !post.failed && style.pending]}
    >
      <BulletinPostHeader binding={binding} theme={theme} showUserProfile={showUserProfile}>
        {post.failed ? (
          <RetryButton size={18} onPress={() => dispatch(showRetrySheet(post))} style={style.more} />
        ) : (
          <Touchable
            testID="bulletin-options"
            accessibilityLabel={intl.formatMessage({ id: 'referral.action.more' })}
            onPress={openOptions}
            style={style.more}
          >
            <AmbrellIcon name="more-menu-horizontal" size={20} color={theme.colors.textDisabled} />
          </Touchable>
        )}
      </BulletinPostHeader>
      {isBlocked ? (
        <BlockedView theme={theme} onPress={openOptions} />
      ) : (
        <>
          {isBulletinHeader ? (
            <View style={[style.body, style.parts]}>
              <Body {...props} post={post} theme={theme} onHold={openOptions} />
            </View>
          ) : (
            <Touchable onPress={handlePress} activeOpacity={1} style={style.body}>
              {/* A tap anywhere opens the thread, on links too. */}
              <View style={[style.covered, style.parts]}>
                <Body {...props} post={post} theme={theme} onHold={openOptions} />
              </View>
            </Touchable>
          )}
          <CardActions post={post} commentCount={binding.commentCount} onCommentPress={handlePress} />
        </>
      )}
      <Divider height={8} />
    </View>
  );
}

type BodyProps = Omit<BulletinPostCardProps, 'post'> & { post: PostRecord; theme: Theme; onHold: () => void };

function Body({ post, theme, showFullPost = false, isBulletinHeader, onHold, ...presses }: BodyProps) {
  const style = getStyleSheet(theme);
  const styles = getMessageStyles(theme, 'card', false);
  const { onPress, onHashtagPress, onPermalinkPress } = presses;
  const { text, isCut, isPlain } = getShownText(post, showFullPost);
  const link = getPreviewedLink(post);
  const withLinks = (value: string, showSeeMoreButton = false) => (
    <MarkdownView
      baseTextStyle={styles.messageStyle}
      textStyles={styles.textStyles}
      blockStyles={styles.blockStyles}
      imagesMetadata={post.metadata?.images}
      onHashtagPress={onHashtagPress}
      onPermalinkPress={onPermalinkPress}
      onPostPress={onPress}
      showSeeMoreButton={showSeeMoreButton}
      value={value}
    />
  );
  // The preview stands for a message that says nothing but the address.
  const isOnlyLink = link !== '' && text.trim() === link;
  const words = text && !isPlain && !isOnlyLink ? withLinks(text, isCut) : null;
  return (
    <>
      {post.title ? (
        <Text accessibilityRole={isBulletinHeader ? 'header' : undefined} style={style.title}>
          {post.title}
        </Text>
      ) : null}
      <PostParts
        post={post}
        place="card"
        theme={theme}
        styles={styles}
        isOpen={isBulletinHeader}
        isFailed={post.failed}
        onHold={onHold}
        onHashtagPress={onHashtagPress}
        onPermalinkPress={onPermalinkPress}
        words={words}
      />
      {text && isPlain && !isOnlyLink ? <PlainMessage text={text} isCut={isCut} style={styles.messageStyle} /> : null}
      {link !== '' && (
        <BulletinLinkPreview
          url={link}
          theme={theme}
          // The title and plain words name it, but cannot be pressed there.
          missing={words && text.includes(link) ? null : withLinks(link)}
          onPermalinkPress={onPermalinkPress}
        />
      )}
    </>
  );
}

function BlockedView({ theme, onPress }: { theme: Theme; onPress: () => void }) {
  const style = getStyleSheet(theme);
  return (
    <Touchable onPress={onPress} style={style.blocked}>
      <AmbrellIcon name="info-circle-regular" size={24} color={theme.colors.textMuted} />
      <FormattedText id="post_info.content_hidden" style={style.blockedTitle} />
      <FormattedText id="mobile.post_info.blocked.description" style={style.blockedText} />
    </Touchable>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  card: { backgroundColor: colors.layoutTop, paddingTop: 12 },
  pending: { opacity: 0.5 },
  more: { width: 48, height: 44, marginRight: -16, alignItems: 'center', justifyContent: 'center' },
  body: { paddingHorizontal: 16, paddingTop: 10 },
  covered: { pointerEvents: 'none' },
  parts: { gap: 4 },
  title: { ...Typography.Small, lineHeight: 22, fontWeight: '700', color: colors.textHighlighted },
  blocked: {
    alignItems: 'center',
    backgroundColor: colors.layoutBottom,
    borderRadius: 8,
    gap: 4,
    margin: 16,
    padding: 16,
  },
  blockedTitle: { ...Typography.Mini, fontWeight: '700', color: colors.textHighlighted },
  blockedText: { ...Typography.Micro, fontWeight: '400', color: colors.textMuted, textAlign: 'center' },
}));
