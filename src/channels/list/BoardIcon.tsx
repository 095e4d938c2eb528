import { View } from 'react-native';
import type { Theme } from '@/entities/preferences/theme';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

export type BoardIconProps = { icon: string; theme: Theme; isUnread?: boolean };

/** Stands for a board in a list of channels. */
export function BoardIcon({ icon, theme, isUnread = false }: BoardIconProps) {
  const style = getStyleSheet(theme);
  return (
    <View style={style.circle}>
      <AmbrellIcon name={icon} size={28} color={theme.colors.absoluteWhite} />
      {isUnread && <View style={style.unread} />}
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  circle: {
    width: 64,
    height: 64,
    borderRadius: 32,
    marginRight: 16,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.secondaryMain,
  },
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
