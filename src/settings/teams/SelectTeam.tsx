import { useEffect, useMemo, useState } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import type { TeamRecord } from '@/client/records';
import { useOneTask } from '@/common/useOneTask';
import { getCurrentUser, getCurrentUserId } from '@/entities/base';
import { getTheme } from '@/entities/preferences/selectors';
import { addUserToTeam } from '@/entities/teams/actions';
import { getMyTeamMembers, getTeams } from '@/entities/teams/loading';
import { getJoinableTeams } from '@/entities/teams/selectors';
import { isGuest } from '@/entities/users/helpers';
import { getErrorText } from '@/i18n/errors';
import { useIntl } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import { afterInteractions, useClose, useScreen } from '@/platform/navigation';
import { Text } from '@/platform/text';
import { dismissModal, resetToChannel } from '@/shell/navigation/navigation';
import { logout } from '@/shell/session/session';
import { handleTeamChange } from '@/shell/session/team-selection';
import { FormattedText } from '@/ui/FormattedText';
import { TeamIconContainer } from '@/ui/images/TeamIconContainer';
import { readingColumn } from '@/ui/layout/columns';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { PagedList } from '@/ui/lists/PagedList';
import { usePagedSearch } from '@/ui/lists/usePagedSearch';
import { FailedNetworkAction } from '@/ui/placeholders/FailedNetworkAction';
import { Loading } from '@/ui/placeholders/Loading';
import { changeOpacity, makeStyleSheetFromTheme, useNavigatorStyles } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

const PAGE = 50;
/** Until so many rows are there, the list cannot be scrolled for more. */
const FULL_SCREEN = 15;

type SelectTeamProps = {
  componentId: string;
  /** The server's address without its scheme. */
  currentUrl: string;
  /** Nothing else can be shown to the user yet. */
  userWithoutTeams?: boolean;
};

/** The open teams that the user can join. */
export function SelectTeam({ componentId, currentUrl, userWithoutTeams = false }: SelectTeamProps) {
  const dispatch = useDispatch<Dispatch>();
  const theme = useSelector(getTheme);
  const cannotJoin = isGuest(useSelector(getCurrentUser));
  const [refreshes, setRefreshes] = useState(0);
  const { joining, joinTeam } = useJoinTeam(userWithoutTeams);
  useNavigatorStyles(componentId, theme);
  useScreen({
    navigationButtonPressed: ({ buttonId }) => {
      if (buttonId === 'close-teams') void dismissModal();
      if (buttonId === 'logout') afterInteractions(() => void dispatch(logout()));
    },
  });

  const style = getStyleSheet(theme);
  if (joining) return <Loading color={theme.colors.textHighlighted} />;
  return (
    <View style={style.screen}>
      <ThemedStatusBar />
      {cannotJoin ? (
        <FormattedText id="mobile.select_team.guest_cant_join_team" style={style.notice} />
      ) : (
        <TeamList
          key={refreshes}
          isRefreshed={refreshes > 0}
          currentUrl={currentUrl}
          onRefresh={() => setRefreshes(refreshes + 1)}
          onPress={joinTeam}
        />
      )}
    </View>
  );
}

function useJoinTeam(userWithoutTeams: boolean) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const userId = useSelector(getCurrentUserId);
  const [joining, run] = useOneTask();
  const close = useClose();

  const joinTeam = (teamId: string) =>
    run(async () => {
      const { error } = await dispatch(addUserToTeam(teamId, userId));
      if (error) return alert(getErrorText(intl, error));
      await dispatch(getMyTeamMembers());
      await dispatch(handleTeamChange(teamId));
      if (userWithoutTeams) return resetToChannel({ disableTermsModal: true });
      close();
    });
  return { joining, joinTeam };
}

type TeamListProps = {
  isRefreshed: boolean;
  currentUrl: string;
  onRefresh: () => void;
  onPress: (teamId: string) => void;
};

function TeamList({ isRefreshed, currentUrl, onRefresh, onPress }: TeamListProps) {
  const dispatch = useDispatch<Dispatch>();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const joinable = useSelector(getJoinableTeams);
  // The app starts with such a team only. A company is entered with its address.
  const teams = useMemo(() => joinable.filter(({ type }) => type === General.GLOBAL_TEAM), [joinable]);
  const { status, loadMore, retry } = usePagedSearch<TeamRecord>({
    rows: teams,
    loadPage: async (page) => {
      const { data, error } = await dispatch(getTeams(page, PAGE));
      return data ? { data: Array.isArray(data) ? data : data.teams } : { error };
    },
  });
  // A page may hold only teams that the user cannot join.
  useEffect(() => {
    if (status === 'ready' && teams.length < FULL_SCREEN) loadMore();
  }, [status, teams.length, loadMore]);

  if (status === 'failed') return <FailedNetworkAction onRetry={retry} theme={theme} />;
  return (
    <>
      <View style={style.heading}>
        <FormattedText id="mobile.select_team.join_open" accessibilityRole="header" style={style.headingText} />
        <View style={style.rule} />
      </View>
      <PagedList
        data={teams}
        theme={theme}
        shouldRenderSeparator={false}
        loading={status === 'loading'}
        loadingComponent={<Loading size="small" color={theme.colors.textHighlighted} />}
        noResults={status === 'ready' ? <FormattedText id="mobile.select_team.no_teams" style={style.notice} /> : null}
        refreshing={isRefreshed && status === 'loading'}
        onRefresh={onRefresh}
        onLoadMore={loadMore}
        renderItem={({ item }) => <TeamRow team={item} currentUrl={currentUrl} onPress={onPress} />}
      />
    </>
  );
}

type TeamRowProps = { team: TeamRecord; currentUrl: string; onPress: (teamId: string) => void };

function TeamRow({ team, currentUrl, onPress }: TeamRowProps) {
  const style = getStyleSheet(useSelector(getTheme));
  return (
    <Touchable onPress={() => onPress(team.id)} style={style.row}>
      <TeamIconContainer teamId={team.id} styleContainer={style.icon} styleImage={style.picture} />
      <View style={style.texts}>
        <Text numberOfLines={1} ellipsizeMode="tail" style={style.name}>
          {team.display_name}
        </Text>
        <Text numberOfLines={1} ellipsizeMode="tail" style={style.url}>
          {`${currentUrl}/${team.name}`}
        </Text>
      </View>
    </Touchable>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors: { absoluteLight, textHighlighted } }) => ({
  screen: { ...readingColumn, flex: 1, backgroundColor: absoluteLight },
  heading: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 16 },
  headingText: { fontSize: 16, lineHeight: 24, color: textHighlighted },
  rule: { flex: 1, height: 1, backgroundColor: changeOpacity(textHighlighted, 0.1) },
  notice: { fontSize: 15, lineHeight: 22, padding: 16, color: textHighlighted },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16, paddingVertical: 8 },
  icon: { width: 40, height: 40, backgroundColor: absoluteLight },
  picture: { backgroundColor: 'white' },
  texts: { flex: 1 },
  name: { fontSize: 16, lineHeight: 22, color: textHighlighted },
  url: { fontSize: 12, lineHeight: 17, color: changeOpacity(textHighlighted, 0.5) },
}));
