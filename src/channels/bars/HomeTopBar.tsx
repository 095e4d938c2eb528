import { useWindowDimensions, View } from 'react-native';
import { useSelector } from 'react-redux';
import { usePreventDoubleTap } from '@/common/timing';
import { getTheme } from '@/entities/preferences/selectors';
import { getCurrentTeam } from '@/entities/teams/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { select } from '@/platform/device';
import { Text } from '@/platform/text';
import { openMainSideMenu } from '@/shell/navigation/navigation';
import { FormattedText } from '@/ui/FormattedText';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { TeamIcon } from '@/ui/images/TeamIcon';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

/** Names the current team beside the button of the side menu. */
export function HomeTopBar() {
  const style = getStyleSheet(useSelector(getTheme));
  const team = useSelector(getCurrentTeam);
  const { width } = useWindowDimensions();
  const openMenu = usePreventDoubleTap(openMainSideMenu);
  const label = useIntl().formatMessage({ id: 'navbar.channel_drawer.button' });
  if (!team) return null;
  return (
    <View style={[style.row, { width }]}>
      <Touchable onPress={openMenu} accessibilityLabel={label} style={style.menu}>
        <AmbrellIcon name="chevron-down-filled" size={24} style={style.menuIcon} />
      </Touchable>
      <TeamIcon
        teamId={team.id}
        lastIconUpdate={team.last_team_icon_update}
        styleContainer={style.team}
        styleImage={style.teamPicture}
      />
      <View style={style.texts}>
        <Text numberOfLines={1} ellipsizeMode="tail" style={style.name}>
          {team.display_name}
        </Text>
        <FormattedText id="company_verified" defaultMessage="Verified Company Group" style={style.standing} />
      </View>
    </View>
  );
}

const PICTURE = select({ android: 40, ios: 36 });

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: { flexDirection: 'row', alignItems: 'center', backgroundColor: colors.absoluteLight },
  menu: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
  menuIcon: { color: changeOpacity(colors.textHighlighted, 0.63) },
  team: { width: PICTURE, height: PICTURE, borderRadius: 20 },
  teamPicture: { borderRadius: 20 },
  texts: { flex: 1, paddingHorizontal: 8 },
  name: { fontSize: 14, fontWeight: '900', color: colors.textHighlighted },
  standing: { fontSize: 11, color: changeOpacity(colors.textHighlighted, 0.5) },
}));
