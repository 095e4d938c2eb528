import { View } from 'react-native';
import { useSelector } from 'react-redux';
import type { UserRecord } from '@/client/records';
import { usePreventDoubleTap } from '@/common/timing';
import { getTeammateNameDisplaySetting, getTheme } from '@/entities/preferences/selectors';
import { displayUsername } from '@/entities/users/helpers';
import type { MessageDescriptor } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { FormattedText } from '@/ui/FormattedText';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { readingColumn } from '@/ui/layout/columns';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

type SelectedUsersProps = {
  users: readonly UserRecord[];
  /** From this number on it tells how many more there may be. */
  warnCount: number;
  maxCount: number;
  onRemove: (user: UserRecord) => void;
};

/** Whoever goes through a row of names presses soon again and means it. */
export const DOUBLE_TAP = 300;

function getRoomText(remaining: number): MessageDescriptor {
  if (remaining <= 0) return { id: 'mobile.more_dms.cannot_add_more' };
  return { id: remaining === 1 ? 'mobile.more_dms.one_more' : 'mobile.more_dms.add_more' };
}

/** The people who have been chosen, each of whom can be taken out again. */
export function SelectedUsers({ users, warnCount, maxCount, onRemove }: SelectedUsersProps) {
  const style = getStyleSheet(useSelector(getTheme));
  // The next one moves under the finger.
  const remove = usePreventDoubleTap(onRemove, DOUBLE_TAP);
  if (!users.length) return null;
  const remaining = maxCount - users.length;
  return (
    <View style={style.container}>
      <View style={style.users}>
        {users.map((user) => (
          <SelectedUser key={user.id} user={user} onRemove={remove} />
        ))}
      </View>
      {users.length >= warnCount && (
        <FormattedText {...getRoomText(remaining)} values={{ remaining }} style={style.message} />
      )}
    </View>
  );
}

function SelectedUser({ user, onRemove }: { user: UserRecord; onRemove: SelectedUsersProps['onRemove'] }) {
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const name = displayUsername(user, useSelector(getTeammateNameDisplaySetting));
  const remove = intl.formatMessage({ id: 'channel_members_modal.remove' });
  return (
    <View style={style.user}>
      <Text numberOfLines={1} style={style.name}>
        {name}
      </Text>
      <Touchable onPress={() => onRemove(user)} accessibilityLabel={`${remove} ${name}`} style={style.remove}>
        <AmbrellIcon name="close-cross-regular" size={14} color={theme.colors.textHighlighted} />
      </Touchable>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors: { textHighlighted } }) => ({
  container: { ...readingColumn, paddingHorizontal: 12, marginBottom: 5 },
  users: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  user: {
    flexDirection: 'row',
    alignItems: 'center',
    maxWidth: '100%',
    height: 27,
    borderRadius: 3,
    paddingLeft: 10,
    backgroundColor: changeOpacity(textHighlighted, 0.2),
  },
  name: { flexShrink: 1, fontSize: 13, color: textHighlighted },
  remove: { height: 27, justifyContent: 'center', paddingHorizontal: 8 },
  message: { marginTop: 8, fontSize: 12, color: changeOpacity(textHighlighted, 0.6) },
}));
