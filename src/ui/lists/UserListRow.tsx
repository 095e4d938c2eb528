import { memo } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import type { UserRecord } from '@/client/records';
import { getCurrentUserId } from '@/entities/base';
import { getTeammateNameDisplaySetting, getTheme } from '@/entities/preferences/selectors';
import { displayUsername, isGuest } from '@/entities/users/helpers';
import { getUser } from '@/entities/users/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import type { StoreState } from '@/store/state';
import { FormattedText } from '@/ui/FormattedText';
import type { RowProps } from '@/ui/lists/PagedList';
import { SelectableRow } from '@/ui/lists/SelectableRow';
import { ProfilePicture } from '@/ui/people/ProfilePicture';
import { BotTag, GuestTag } from '@/ui/people/Tag';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';

/** One person in a list: picture, user name and tags, and the name in full when it says more. */
export const UserListRow = memo(function UserListRow({ id, item, onPress, ...row }: RowProps<UserRecord>) {
  const theme = useSelector(getTheme);
  const isMyUser = useSelector(getCurrentUserId) === id;
  const user = useSelector((state: StoreState) => getUser(state, id)) ?? item;
  const displayName = displayUsername(user, useSelector(getTeammateNameDisplaySetting));
  const intl = useIntl();
  const style = getStyleSheet(theme);

  const { username } = user;
  const handle = isMyUser ? intl.formatMessage({ id: 'mobile.more_dms.you' }, { username }) : `@${username}`;

  return (
    <View style={style.container}>
      <SelectableRow {...row} onPress={() => onPress?.(id, item)}>
        <ProfilePicture userId={id} size={32} />
        <View style={style.texts}>
          <View style={style.firstLine}>
            <Text numberOfLines={1} ellipsizeMode="tail" style={style.username}>
              {handle}
            </Text>
            <BotTag show={Boolean(user.is_bot)} theme={theme} />
            <GuestTag show={isGuest(user)} theme={theme} />
          </View>
          {displayName !== username ? (
            <Text numberOfLines={1} ellipsizeMode="tail" style={style.displayName}>
              {displayName}
            </Text>
          ) : null}
          {user.delete_at > 0 ? <FormattedText id="mobile.user_list.deactivated" style={style.deactivated} /> : null}
        </View>
      </SelectableRow>
    </View>
  );
});

const getStyleSheet = makeStyleSheetFromTheme(({ colors: { textHighlighted } }) => ({
  container: { flex: 1, flexDirection: 'row', marginHorizontal: 10 },
  texts: { flex: 1, marginLeft: 10, justifyContent: 'center' },
  firstLine: { flexDirection: 'row', alignItems: 'center' },
  username: { flexShrink: 1, fontSize: 15, color: textHighlighted },
  displayName: { fontSize: 15, color: changeOpacity(textHighlighted, 0.5) },
  deactivated: { marginTop: 2, fontSize: 12, color: changeOpacity(textHighlighted, 0.5) },
}));
