import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Image, useWindowDimensions, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getCurrentCompanyTeamId, getCurrentTeamId, getTeam } from '@/entities/base';
import { getTheme } from '@/entities/preferences/selectors';
import { insets } from '@/platform/device';
import { onHide, onShow } from '@/platform/keyboard';
import { onTabSelected } from '@/platform/navigation';
import { switchTab } from '@/shell/navigation/navigation';
import type { StoreState } from '@/store/state';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { TeamIcon } from '@/ui/images/TeamIcon';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

const HEIGHT = 65;
const RING = '#FDB113';

const GLOBES = {
  on: require('../../../assets/images/icon-globe-active.png'),
  off: require('../../../assets/images/icon-globe-inactive.png'),
};
const BELLS = {
  on: require('../../../assets/images/icon-dm-active.png'),
  off: require('../../../assets/images/icon-dm-inactive.png'),
};

/** A bar over the app's tabs, with the user's company in place of the first. It steps aside for the keyboard. */
export function Footer({ currentTabIndex = 0 }: { currentTabIndex?: number }) {
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const { width } = useWindowDimensions();
  const hasTeam = Boolean(useSelector(getCurrentTeamId));
  const [currentTab, setCurrentTab] = useState(currentTabIndex);
  const [keyboardShown, setKeyboardShown] = useState(false);
  const first = useRef(currentTabIndex);

  useEffect(() => {
    if (first.current) switchTab(first.current);
    const stops = [
      onTabSelected(({ selectedTabIndex }) => setCurrentTab(selectedTabIndex)),
      onShow(() => setKeyboardShown(true)),
      onHide(() => setKeyboardShown(false)),
    ];
    return () => {
      for (const stop of stops) stop.remove();
    };
  }, []);

  if (keyboardShown) return null;
  if (!hasTeam) return <View style={[style.place, { width, height: HEIGHT }]} />;

  const { secondaryMain, textDisabled } = theme.colors;
  const isAt = (index: number) => index === currentTab;
  const picture = ({ on, off }: typeof GLOBES, index: number) => (
    <Image source={isAt(index) ? on : off} style={style.picture} />
  );
  const tabs: [name: string, icon: ReactNode][] = [
    ['Board', <CompanyIcon key="company" selected={isAt(0)} />],
    ['JobBoard', picture(GLOBES, 1)],
    [
      'Search',
      <AmbrellIcon
        key="search"
        name={isAt(2) ? 'magnifying-search-solid' : 'magnifying-search-regular'}
        size={24}
        color={isAt(2) ? secondaryMain : textDisabled}
      />,
    ],
    ['Notification', picture(BELLS, 3)],
  ];
  const handleSelectTab = (index: number) => {
    if (isAt(index)) return;
    setCurrentTab(index);
    switchTab(index);
  };

  return (
    <View accessibilityRole="tablist" style={[style.place, style.bar, { width }]}>
      {tabs.map(([name, icon], index) => (
        <Touchable
          key={name}
          testID={`footer-${name}`}
          accessibilityRole="tab"
          accessibilityLabel={name}
          aria-selected={isAt(index)}
          onPress={() => handleSelectTab(index)}
          style={style.tab}
        >
          {icon}
        </Touchable>
      ))}
    </View>
  );
}

function CompanyIcon({ selected }: { selected: boolean }) {
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const companyId = useSelector(getCurrentCompanyTeamId);
  const company = useSelector((state: StoreState) => getTeam(state, companyId));
  return (
    <View style={style.raised}>
      <View
        style={[
          style.ring,
          selected ? { borderColor: RING } : { borderColor: theme.colors.textDisabled, opacity: 0.6 },
        ]}
      >
        <TeamIcon
          teamId={companyId}
          lastIconUpdate={company?.last_team_icon_update}
          styleContainer={style.company}
          styleImage={style.companyPicture}
        />
      </View>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  place: { position: 'absolute', bottom: 0 },
  bar: {
    flexDirection: 'row',
    height: HEIGHT,
    paddingHorizontal: 16,
    paddingBottom: insets.bottom,
    backgroundColor: colors.absoluteLight,
  },
  tab: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  picture: { width: 24, height: 24 },
  raised: {
    position: 'absolute',
    bottom: 12,
    width: 64,
    height: 64,
    borderRadius: 32,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.absoluteLight,
  },
  ring: { borderWidth: 4, borderRadius: 28 },
  company: { width: 46, height: 46, borderRadius: 23, borderWidth: 2, borderColor: colors.textHighlighted },
  companyPicture: { borderRadius: 21 },
}));
