import { useEffect, useState } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { Client4 } from '@/client/client4';
import type { ChannelRecord, UserRecord } from '@/client/records';
import { useSteady } from '@/common/useSteady';
import { getCurrentUserId } from '@/entities/base';
import { getAllChannels } from '@/entities/channels/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { CachedImage } from '@/platform/image';
import type { StoreState } from '@/store/state';
import { ImageCache } from '@/ui/images/image-cache';
import { GroupAvatars } from '@/ui/people/GroupAvatars';
import { ProfilePicture } from '@/ui/people/ProfilePicture';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

/** People are drawn at this size whatever the owner's is. */
const PEOPLE_SIZE = 64;
const NOBODY: readonly UserRecord[] = [];

export type ChannelIconProps = {
  channelId?: string;
  channelType?: ChannelRecord['type'];
  /** The name of a direct channel: both user ids, joined by "__". */
  username?: string;
  /** Of a direct or group channel. */
  channelMembers?: readonly UserRecord[];
  /** When not empty, no picture is drawn. */
  avatar?: string;
  /** Keeps the channel's picture on the device and tells where it lies. */
  useCache?: boolean;
  onLoadChannelIcon?: (uri: string | null) => void;
  isUnread?: boolean;
  size?: number;
  containerStyle?: StyleProp<ViewStyle>;
};

/** The kept picture of a channel: undefined while it comes, null when there is none. */
function useKeptPicture(url: string | undefined, onLoad: ChannelIconProps['onLoadChannelIcon']) {
  const [kept, setKept] = useState<{ url: string; uri: string | null }>();
  const report = useSteady((uri: string | null) => onLoad?.(uri));
  useEffect(() => {
    if (!url) return;
    let isWanted = true;
    void ImageCache.cache('', url, (uri) => {
      if (!isWanted) return;
      setKept({ url, uri });
      report(uri);
    });
    return () => {
      isWanted = false;
    };
  }, [url, report]);
  return kept?.url === url ? kept?.uri : undefined;
}

/** The round picture of a channel, or of the people in it. */
export function ChannelIcon({
  channelId = '',
  channelType,
  username,
  channelMembers = NOBODY,
  avatar,
  useCache = false,
  onLoadChannelIcon,
  isUnread = false,
  size = 48,
  containerStyle,
}: ChannelIconProps) {
  const style = getStyleSheet(useSelector(getTheme));
  const currentUserId = useSelector(getCurrentUserId);
  const picture = useSelector((state: StoreState) => getAllChannels(state)[channelId]?.image);
  const url = Client4.getChannelImageUrl(channelId, picture);
  const kept = useKeptPicture(useCache ? url : undefined, onLoadChannelIcon);
  const round = [style.picture, { width: size, height: size, borderRadius: size / 2 }];

  function renderPicture() {
    if (avatar) return null;
    if (kept) return <CachedImage source={{ uri: kept }} style={round} />;
    const others = channelMembers.map(({ id }) => id).filter((id) => id !== currentUserId);
    if (channelType === 'D') {
      const named = username ? username.split('__').filter((id) => id !== currentUserId) : others;
      return <ProfilePicture userId={named[0] || currentUserId} size={PEOPLE_SIZE} />;
    }
    if (channelType === 'G') {
      // The user is in it, too, and not always among those who were loaded.
      const userCount = others.length + 1;
      return <GroupAvatars userId1={others[0]} userId2={others[1]} userCount={userCount} size={PEOPLE_SIZE} />;
    }
    const isComing = useCache && kept === undefined;
    return <CachedImage source={isComing ? null : { uri: url }} style={round} />;
  }

  return (
    <View style={[style.box, containerStyle]}>
      {renderPicture()}
      {isUnread ? <View style={style.unread} /> : null}
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  box: { alignItems: 'center', marginRight: 16 },
  picture: { backgroundColor: 'transparent', borderWidth: 1, borderColor: colors.layoutBottom },
  unread: {
    position: 'absolute',
    top: 0,
    right: 0,
    width: 16,
    height: 16,
    borderRadius: 8,
    borderWidth: 2,
    borderColor: colors.absoluteLight,
    backgroundColor: colors.stateNegative,
  },
}));
