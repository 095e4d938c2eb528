import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { Text } from '@/platform/text';
import { ProfilePicture } from '@/ui/people/ProfilePicture';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

const PICTURE_SHARE = 0.67;
const RING = 2;

export type GroupAvatarsProps = { userId1?: string; userId2?: string; userCount?: number; size?: number };

/** Two people of a group, and how many more there are. */
export function GroupAvatars({ userId1, userId2, userCount = 3, size = 48 }: GroupAvatarsProps) {
  const style = getStyleSheet(useSelector(getTheme));
  const edge = PICTURE_SHARE * size;
  const picture = { width: edge, height: edge, borderRadius: edge / 2 };
  const others = userCount - 2;
  const badge =
    others > 0 ? (
      <View style={style.badge}>
        <Text allowFontScaling={false} style={style.count}>{`+${others}`}</Text>
      </View>
    ) : undefined;
  return (
    <View style={[style.box, { width: size, height: size }]}>
      <View style={[style.picture, style.first, picture]}>
        <ProfilePicture userId={userId1} size={edge} />
      </View>
      <View style={[style.picture, style.second, picture]}>
        <View style={[style.ring, { borderRadius: edge / 2 + RING }]} />
        <ProfilePicture userId={userId2} size={edge} statusView={badge} />
      </View>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  box: { marginRight: 16 },
  picture: {
    position: 'absolute',
    shadowColor: colors.textHighlighted,
    shadowOffset: { width: 2, height: 1 },
    shadowOpacity: 0.2,
    shadowRadius: 2,
  },
  first: { top: 0, left: 0 },
  second: { right: 0, bottom: 0 },
  ring: {
    position: 'absolute',
    top: -RING,
    right: -RING,
    bottom: -RING,
    left: -RING,
    backgroundColor: colors.absoluteLight,
  },
  badge: {
    minWidth: 18,
    height: 18,
    borderRadius: 9,
    paddingHorizontal: 4,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.statePositive,
  },
  count: { color: colors.absoluteWhite, fontSize: 10, fontWeight: '700' },
}));
