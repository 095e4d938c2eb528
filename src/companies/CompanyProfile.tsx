import { useEffect, useMemo, useRef, useState } from 'react';
import { Animated, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { BulletinTimelineList } from '@/board/list/BulletinTimelineList';
import type { Dispatch } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { CompanyAboutTab } from '@/companies/about/CompanyAboutTab';
import { Cover } from '@/companies/cover/Cover';
import { getCoverHeight } from '@/companies/cover/geometry';
import { TAB_BAR_HEIGHT, TabBar } from '@/companies/cover/TabBar';
import { getCurrentCompanyTeamId, getTeam } from '@/entities/base';
import { getCompanyBulletinChannelId } from '@/entities/channels/selectors';
import * as teamActions from '@/entities/teams/actions';
import { getCompanyList } from '@/entities/teams/selectors';
import { TabView } from '@/platform/widgets/TabView';
import type { StoreState } from '@/store/state';
import { TeamIcon } from '@/ui/images/TeamIcon';

export type CompanyProfileProps = {
  teamId: string;
  /** As the opener knows it. */
  displayName?: string;
  /** The screen to return to after a rating, when the page is part of another one. */
  rootComponentId?: string;
  /** Tells an owner that draws over the page how far that is scrolled. */
  scroll?: Animated.Value;
};

const ICON = { width: 64, height: 64, borderRadius: 32 };

const TABS = [
  { key: 'timeline', title: 'mobile.routes.company.home' },
  { key: 'about', title: 'mobile.routes.company.about' },
] as const;

type TabKey = (typeof TABS)[number]['key'];

/** The page of a company: what people say of it, and for those who work there the bulletins of their own board. */
export function CompanyProfile({ teamId, displayName = '', rootComponentId, scroll: given }: CompanyProfileProps) {
  const isMyCompany = useSelector(getCurrentCompanyTeamId) === teamId;
  const channelId = useSelector(getCompanyBulletinChannelId) ?? '';
  const company = useCompany(teamId);
  const name = company?.display_name ?? displayName;
  const [scroll] = useState(() => given ?? new Animated.Value(0));
  const [index, setIndex] = useState(0);
  // Each tab has its own place, and the cover goes by the one that is seen.
  const offsets = useRef<Record<TabKey, number>>({ timeline: 0, about: 0 });

  const follow = (tab: TabKey) => (offset: number) => {
    offsets.current[tab] = offset;
    if (!isMyCompany || TABS[index]?.key === tab) scroll.setValue(offset);
  };
  const changeTab = (next: number) => {
    const tab = TABS[next];
    if (!tab) return;
    setIndex(next);
    const toValue = offsets.current[tab.key];
    Animated.timing(scroll, { toValue, duration: 200, useNativeDriver: false }).start();
  };

  const renderAbout = (paddingTop: number) => (
    <CompanyAboutTab
      teamId={teamId}
      displayName={name}
      rootComponentId={rootComponentId}
      onScroll={follow('about')}
      containerStyle={{ paddingTop }}
    />
  );
  const belowTabs = getCoverHeight() + TAB_BAR_HEIGHT;

  return (
    <View style={{ flex: 1 }}>
      <Cover
        picture={Client4.getTeamIconUrl(teamId, company?.last_team_icon_update)}
        icon={
          <TeamIcon
            teamId={teamId}
            lastIconUpdate={company?.last_team_icon_update}
            styleContainer={ICON}
            styleImage={ICON}
          />
        }
        name={name}
        description={company?.description}
        scroll={scroll}
      />
      {isMyCompany ? (
        <TabView
          navigationState={{ index, routes: [...TABS] }}
          onIndexChange={changeTab}
          renderTabBar={({ navigationState, jumpTo }) => (
            <TabBar {...navigationState} onPress={jumpTo} scroll={scroll} />
          )}
          renderScene={({ route }) =>
            route.key === 'about' ? (
              renderAbout(belowTabs)
            ) : (
              <BulletinTimelineList
                channelId={channelId}
                onScroll={follow('timeline')}
                containerStyle={{ paddingTop: belowTabs }}
                showUserProfile
              />
            )
          }
        />
      ) : (
        renderAbout(getCoverHeight())
      )}
    </View>
  );
}

/** What is known of the company. The list of all is loaded when it is not in there. */
function useCompany(teamId: string) {
  const dispatch = useDispatch<Dispatch>();
  const own = useSelector((state: StoreState) => getTeam(state, teamId));
  const companies = useSelector(getCompanyList);
  const listed = useMemo(() => Object.values(companies).find(({ id }) => id === teamId), [companies, teamId]);
  const company = own ?? listed;
  const isUnknown = !company;
  useEffect(() => {
    if (isUnknown) void dispatch(teamActions.getCompanyList());
  }, [dispatch, isUnknown]);
  return company;
}
