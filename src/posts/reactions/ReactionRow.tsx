import { memo } from 'react';
import { View } from 'react-native';
import type { UserRecord } from '@/client/records';
import type { Theme } from '@/entities/preferences/theme';
import { displayUsername } from '@/entities/users/helpers';
import { Text } from '@/platform/text';
import { useProfilePress } from '@/posts/row/useProfilePress';
import { EmojiView } from '@/ui/emoji/EmojiView';
import { paddingHorizontal } from '@/ui/layout/insets';
import { ProfilePicture } from '@/ui/people/ProfilePicture';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

type ReactionRowProps = {
  emojiName: string;
  /** Missing until the profile is loaded. */
  user: UserRecord | undefined;
  teammateNameDisplay: string;
  isLandscape: boolean;
  theme: Theme;
};

/** Who has chosen an emoji. */
export const ReactionRow = memo(function ReactionRow({ user, ...props }: ReactionRowProps) {
  return user ? <Row {...props} user={user} /> : null;
});

function Row({ emojiName, user, teammateNameDisplay, isLandscape, theme }: ReactionRowProps & { user: UserRecord }) {
  const style = getStyleSheet(theme);
  const goToUserProfile = useProfilePress(user.id);
  const name = displayUsername(user, teammateNameDisplay);
  return (
    <View testID="reaction-row" style={style.row}>
      <View style={[style.side, paddingHorizontal(isLandscape)]}>
        <Touchable
          accessibilityLabel={name}
          disabled={!goToUserProfile}
          onPress={goToUserProfile}
          style={style.picture}
        >
          <ProfilePicture userId={user.id} size={24} showStatus={false} />
        </Touchable>
      </View>
      <Text numberOfLines={1} ellipsizeMode="tail" style={style.texts}>
        <Text style={style.username}>{`@${user.username}`}</Text>
        {'  '}
        <Text style={style.name}>{name}</Text>
      </Text>
      <View style={style.side}>
        <EmojiView emojiName={emojiName} size={24} textStyle={style.emoji} isBlock />
      </View>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: { alignItems: 'center', flexDirection: 'row', height: 44, width: '100%' },
  side: { alignItems: 'center', minWidth: 48 },
  picture: { paddingTop: 3 },
  texts: { flex: 1, fontSize: 14 },
  username: { color: colors.textHighlighted, fontSize: 14, paddingRight: 5 },
  name: { color: changeOpacity(colors.textHighlighted, 0.5), fontSize: 14 },
  emoji: { color: '#000', fontWeight: 'bold' },
}));
