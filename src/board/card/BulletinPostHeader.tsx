import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useDispatch } from 'react-redux';
import { Affiliation, keepShortName } from '@/board/Affiliation';
import type { BulletinPostBinding } from '@/board/card/useBulletinPostBinding';
import { openTopicPage } from '@/board/open-pages';
import { RelativeTime } from '@/board/RelativeTime';
import type { Dispatch } from '@/client/actions/types';
import type { PostRecord } from '@/client/records';
import { usePreventDoubleTap } from '@/common/timing';
import type { Theme } from '@/entities/preferences/theme';
import { Text } from '@/platform/text';
import { PostProfilePicture } from '@/posts/row/PostProfilePicture';
import { openChannel } from '@/shell/open-channel';
import { FormattedText } from '@/ui/FormattedText';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { ChannelIcon } from '@/ui/images/ChannelIcon';
import { ProfilePicture } from '@/ui/people/ProfilePicture';
import { globalStylesWithTheme, Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

const PICTURE_SIZE = 40;

type HeaderProps = {
  binding: BulletinPostBinding;
  theme: Theme;
  /** Names the author first, and not the topic. */
  showUserProfile: boolean;
  /** Nothing is said of the author. */
  isAnonymous?: boolean;
  /** The button at the right end. */
  children?: ReactNode;
};

/** Says where a bulletin stands, who has written it and when. */
export function BulletinPostHeader({ binding, theme, showUserProfile, isAnonymous, children }: HeaderProps) {
  const { post, isBlocked, isCompanyChannel, topicName, topicUserId } = binding;
  const dispatch = useDispatch<Dispatch>();
  const style = getStyleSheet(theme);
  const goToTopicScreen = usePreventDoubleTap(() => {
    if (binding.isChat) void dispatch(openChannel(post.channel_id));
    else openTopicPage(post.channel_id, topicName, isCompanyChannel);
  });

  const info = isAnonymous ? (
    <Age post={post} theme={theme} />
  ) : (
    <AuthorLine binding={binding} theme={theme} showUserProfile={showUserProfile} />
  );
  if (showUserProfile) {
    return (
      <View style={style.header}>
        <View style={style.picture}>
          <PostProfilePicture post={post} ppSize={PICTURE_SIZE} isBulletin isUserBlocked={isBlocked} />
        </View>
        <View style={style.lines}>
          <Username binding={binding} style={style.title} />
          {info}
        </View>
        {children}
      </View>
    );
  }
  return (
    <View style={style.header}>
      {/* The name beside it does the same and is the one that screen readers find. */}
      <Touchable aria-hidden focusable={false} onPress={goToTopicScreen}>
        {topicUserId ? (
          <View style={style.picture}>
            <ProfilePicture userId={topicUserId} size={PICTURE_SIZE} showStatus={false} />
          </View>
        ) : (
          <ChannelIcon channelId={post.channel_id} size={PICTURE_SIZE} containerStyle={style.picture} />
        )}
      </Touchable>
      <View style={style.lines}>
        <Touchable onPress={goToTopicScreen} style={style.topic}>
          <Text numberOfLines={1} style={style.title}>
            {topicName}
          </Text>
        </Touchable>
        {info}
      </View>
      {children}
    </View>
  );
}

function Username({ binding, style }: { binding: BulletinPostBinding; style: object }) {
  if (binding.isBlocked) {
    return <FormattedText id="post_info.blocked_user" numberOfLines={1} style={style} />;
  }
  return (
    <Text numberOfLines={1} style={style}>
      {binding.displayName}
    </Text>
  );
}

function Age({ post, theme }: { post: PostRecord; theme: Theme }) {
  const { bulletinTime } = globalStylesWithTheme(theme);
  return <RelativeTime value={post.create_at} theme={theme} textStyle={[bulletinTime, { flexShrink: 0 }]} />;
}

/** The second line: what is known of the author, and the age of the post. */
function AuthorLine({ binding, theme, showUserProfile }: Omit<HeaderProps, 'children'>) {
  const { post, isBlocked, isCompanyChannel, displayName } = binding;
  const style = getStyleSheet(theme);
  const { bulletinDot, bulletinUsername } = globalStylesWithTheme(theme);
  const age = <Age post={post} theme={theme} />;

  if (isCompanyChannel) {
    const [id, defaultMessage, glyph] = showUserProfile
      ? ['mobile.bulletin.verified_employee', 'Verified Employee', 'shield-filled']
      : ['mobile.bulletin.private_post_by', 'Private post by {username}', 'shield-regular'];
    return (
      <View style={style.line}>
        <FormattedText
          id={id}
          defaultMessage={defaultMessage}
          values={{ username: displayName }}
          numberOfLines={1}
          style={bulletinUsername}
        />
        <AmbrellIcon name={glyph} size={14} color={theme.colors.primaryMain} style={style.shield} />
        <Text style={bulletinDot}>•</Text>
        {age}
      </View>
    );
  }
  const hasAffiliation = !isBlocked && (binding.isVerifiedUser ? binding.userTeamName : binding.occupationName) !== '';
  return (
    <View style={style.line}>
      {!showUserProfile && <Username binding={binding} style={[bulletinUsername, keepShortName(displayName)]} />}
      {hasAffiliation && (
        <Affiliation author={binding} theme={theme} containerStyle={!showUserProfile && style.afterName} />
      )}
      {(hasAffiliation || !showUserProfile) && <Text style={bulletinDot}>•</Text>}
      {age}
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  // The tap area of the company reaches over what follows the header, that of the topic over what is before it.
  header: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 16, zIndex: 1 },
  picture: { marginRight: 12 },
  lines: { flex: 1 },
  topic: {
    alignSelf: 'flex-start',
    maxWidth: '100%',
    overflow: 'hidden',
    paddingHorizontal: 4,
    paddingTop: 12,
    marginLeft: -4,
    marginTop: -12,
    zIndex: 1,
  },
  title: { ...Typography.Mini, fontWeight: '700', color: colors.textHighlighted },
  line: { flexDirection: 'row', alignItems: 'center' },
  afterName: { marginLeft: 6 },
  shield: { marginLeft: 4 },
}));
