import { Image, type ImageSourcePropType, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { getCurrentTeamId } from '@/entities/base';
import { saveTheme } from '@/entities/preferences/actions';
import { getTheme } from '@/entities/preferences/selectors';
import type { Theme } from '@/entities/preferences/theme';
import { Text } from '@/platform/text';
import { type AllowedTheme, getAllowedThemes } from '@/settings/display/allowed-themes';
import { useDarkMode } from '@/settings/profile/useDarkMode';
import { SettingsPage } from '@/settings/rows/SettingsPage';
import { isLandscape, isTablet } from '@/shell/device/device';
import type { StoreState } from '@/store/state';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

const PICTURES: Record<Theme['type'], ImageSourcePropType> = {
  light: require('../../../assets/images/theme/light.png'),
  dark: require('../../../assets/images/theme/dark.png'),
};

/** A picture of each theme, to choose one of them. */
export function ThemeSettings({ componentId }: { componentId: string }) {
  const dispatch = useDispatch<Dispatch>();
  const current = useSelector(getTheme);
  const teamId = useSelector(getCurrentTeamId);
  const allowedThemes = useSelector(getAllowedThemes);
  const isWide = useSelector((state: StoreState) => isLandscape(state) || isTablet(state));
  const { switchTheme } = useDarkMode();

  const setTheme = (theme: AllowedTheme) => {
    void dispatch(saveTheme(teamId, theme));
    if (theme.type !== current.type) void switchTheme();
  };

  return (
    <SettingsPage componentId={componentId}>
      <View accessibilityRole="radiogroup" style={getStyleSheet(current).tiles}>
        {allowedThemes.map((theme) => (
          <ThemeTile
            key={theme.key}
            type={theme.type}
            selected={theme.type === current.type}
            width={isWide ? '25%' : '50%'}
            onPress={() => setTheme(theme)}
          />
        ))}
      </View>
    </SettingsPage>
  );
}

type ThemeTileProps = { type: Theme['type']; selected: boolean; width: '25%' | '50%'; onPress: () => void };

function ThemeTile({ type, selected, width, onPress }: ThemeTileProps) {
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  return (
    <Touchable
      accessibilityRole="radio"
      accessibilityLabel={type}
      aria-checked={selected}
      onPress={onPress}
      style={[style.tile, { width }]}
    >
      <View style={style.picture}>
        <Image source={PICTURES[type]} resizeMode="contain" style={[style.image, selected && style.selected]} />
        {selected && (
          <View style={style.mark}>
            <AmbrellIcon name="check-circle-filled" size={24} color={theme.colors.primaryMain} />
          </View>
        )}
      </View>
      <Text style={style.label}>{type}</Text>
    </Touchable>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors: { layoutTop, textHighlighted } }) => ({
  tiles: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    backgroundColor: layoutTop,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: changeOpacity(textHighlighted, 0.1),
  },
  tile: { alignItems: 'center', padding: 14 },
  picture: { width: '100%', aspectRatio: 3 / 4 },
  image: { width: '100%', height: '100%' },
  selected: { opacity: 0.5 },
  mark: { position: 'absolute', right: 10, bottom: 10 },
  label: { fontSize: 15, lineHeight: 22, marginTop: 8, color: textHighlighted },
}));
