import { Image, Pressable, View } from 'react-native';
import { useSelector } from 'react-redux';
import { Client4 } from '@/client/client4';
import { ViewTypes } from '@/client/constants/views';
import type { PostRecord } from '@/client/records';
import { getConfig } from '@/entities/general/selectors';
import { fromAutoResponder, isSystemMessage } from '@/entities/posts/helpers';
import { getTheme } from '@/entities/preferences/selectors';
import { getUser } from '@/entities/users/selectors';
import { CachedImage } from '@/platform/image';
import { isMadeByWebhook } from '@/posts/row/webhook';
import type { StoreState } from '@/store/state';
import { AppLogo } from '@/ui/icons/AppLogo';
import { ProfilePicture } from '@/ui/people/ProfilePicture';

const WEBHOOK = require('../../../assets/images/icons/webhook.jpg');
const UNKNOWN = require('../../../assets/images/profile.jpg');

const HIT_SLOP = 6;

export type PostProfilePictureProps = {
  post: PostRecord;
  isUserBlocked?: boolean;
  onViewUserProfile?: () => void;
  ppSize?: number;
  isBulletin?: boolean;
};

const round = (size: number) => ({ borderRadius: size / 2, height: size, overflow: 'hidden', width: size }) as const;

/** The picture beside a post: its author, an integration's icon, or the app itself. */
export function PostProfilePicture(props: PostProfilePictureProps) {
  const { post } = props;
  if (isMadeByWebhook(post)) return <IntegrationPicture {...props} />;
  return isSystemMessage(post) && !fromAutoResponder(post) ? <SystemPicture {...props} /> : <Author {...props} />;
}

function SystemPicture(props: PostProfilePictureProps) {
  const { post, ppSize = ViewTypes.PROFILE_PICTURE_SIZE } = props;
  const { colors } = useSelector(getTheme);
  const isBot = useSelector((state: StoreState) => Boolean(getUser(state, post.user_id)?.is_bot));
  return isBot ? <Author {...props} /> : <AppLogo width={ppSize} height={ppSize} color={colors.primaryMain} />;
}

function IntegrationPicture(props: PostProfilePictureProps) {
  const { post, ppSize = ViewTypes.PROFILE_PICTURE_SIZE } = props;
  const overridesIcon = useSelector((state: StoreState) => getConfig(state).EnablePostIconOverride === 'true');
  if (overridesIcon && post.props.use_user_icon !== 'true') return <Icon post={post} size={ppSize} />;
  return <Author {...props} onViewUserProfile={undefined} />;
}

function Author({
  post,
  isUserBlocked = false,
  onViewUserProfile,
  ppSize = ViewTypes.PROFILE_PICTURE_SIZE,
  isBulletin = false,
}: PostProfilePictureProps) {
  if (isUserBlocked) {
    const size = ViewTypes.PROFILE_PICTURE_SIZE;
    return (
      <View style={round(size)}>
        <Image source={UNKNOWN} style={{ height: size, width: size }} />
      </View>
    );
  }
  const showStatus = !fromAutoResponder(post) && !isBulletin;
  const picture = <ProfilePicture userId={post.user_id} size={ppSize} showStatus={showStatus} />;
  if (!onViewUserProfile) return picture;
  // The name beside it does the same and is the one that screen readers find.
  return (
    <Pressable aria-hidden tabIndex={-1} hitSlop={HIT_SLOP} onPress={onViewUserProfile}>
      {picture}
    </Pressable>
  );
}

/** The icon that an integration has asked for. */
function Icon({ post, size }: { post: PostRecord; size: number }) {
  const { override_icon_url: url, override_icon_emoji: emoji } = post.props;
  const edge = emoji ? ViewTypes.PROFILE_PICTURE_EMOJI_SIZE : size;
  const style = { height: edge, width: edge };
  return (
    <View style={[round(size), emoji ? { borderRadius: 0 } : null]}>
      {typeof url === 'string' && url ? (
        <CachedImage source={{ uri: Client4.getAbsoluteUrl(url) }} style={style} />
      ) : (
        <Image source={WEBHOOK} style={style} />
      )}
    </View>
  );
}
