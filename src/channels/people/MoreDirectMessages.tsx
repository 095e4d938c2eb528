import { useRef } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { findPeople } from '@/channels/people/find-people';
import { DOUBLE_TAP, SelectedUsers } from '@/channels/people/SelectedUsers';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import type { UserRecord } from '@/client/records';
import { usePreventDoubleTap } from '@/common/timing';
import { useOneTask } from '@/common/useOneTask';
import { getCurrentTeamId, getCurrentUserId } from '@/entities/base';
import { getConfig } from '@/entities/general/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { getProfiles, getProfilesInTeam, searchProfiles } from '@/entities/users/actions';
import { useIntl } from '@/i18n/IntlProvider';
import { dismiss } from '@/platform/keyboard';
import { openConversation } from '@/shell/open-channel';
import { BackgroundContainer } from '@/ui/forms/BackgroundContainer';
import type { SearchBarHandle } from '@/ui/forms/SearchBar';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { WorkingLayout } from '@/ui/layout/WorkingLayout';
import { createProfilesSections, loadingText } from '@/ui/lists/profile-sections';
import { SearchableList } from '@/ui/lists/SearchableList';
import { UserListRow } from '@/ui/lists/UserListRow';
import { usePagedSearch } from '@/ui/lists/usePagedSearch';
import { useCloseButton } from '@/ui/screens/useCloseButton';
import { useTopBarButtons } from '@/ui/screens/useTopBarButtons';
import { useNavigatorStyles } from '@/ui/theme/theme';
import { inBrowser } from '@/ui/touch/environment';

/** Besides the user. */
const MOST_OTHERS = General.MAX_USERS_IN_GM - 1;
const WARN_COUNT = 5;

/** Starts a conversation with one person or with several. */
export function MoreDirectMessages({ componentId }: { componentId: string }) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const currentUserId = useSelector(getCurrentUserId);
  const [startingConversation, run] = useOneTask();
  const searchBar = useRef<SearchBarHandle>(null);
  const list = usePeople();
  const chosen = [...list.chosen.values()];
  useNavigatorStyles(componentId, theme);

  const start = (users: readonly UserRecord[]) =>
    run(async () => {
      dismiss();
      await dispatch(openConversation(users.map(({ id }) => id)));
    });

  useTopBarButtons(componentId, {
    left: useCloseButton('close-dms'),
    right: {
      id: 'start-conversation',
      text: intl.formatMessage({ id: 'mobile.more_dms.start' }),
      color: theme.colors.textHighlighted,
      enabled: chosen.length > 0 && !startingConversation,
      onPress: () => void start(chosen),
    },
  });

  // The list moves when somebody is chosen, so the second of two quick taps would add whoever lies there by then.
  const choose = usePreventDoubleTap((id: string, user: UserRecord) => {
    if (id === currentUserId) {
      void start([user]);
      return;
    }
    if (!list.chosen.has(id) && chosen.length < MOST_OTHERS) list.toggle(user);
    // The row is gone then, and whoever types goes on with the next name.
    if (list.term && inBrowser) searchBar.current?.focus();
    list.search('');
  }, DOUBLE_TAP);

  return (
    <BackgroundContainer>
      <ThemedStatusBar />
      <WorkingLayout isWorking={startingConversation}>
        <SearchableList<UserRecord>
          list={list}
          toSections={createProfilesSections}
          loadingText={loadingText}
          renderItem={(row) => <UserListRow {...row} />}
          onRowPress={choose}
          selectable
          searchBar={searchBar}
        >
          <SelectedUsers users={chosen} warnCount={WARN_COUNT} maxCount={MOST_OTHERS} onRemove={list.toggle} />
        </SearchableList>
      </WorkingLayout>
    </BackgroundContainer>
  );
}

/** Whom the user may write to: everybody, or only who is in the team. */
function usePeople() {
  const dispatch = useDispatch<Dispatch>();
  const currentUserId = useSelector(getCurrentUserId);
  const teamId = useSelector(getCurrentTeamId);
  const isAnybody = useSelector(getConfig).RestrictDirectMessage === General.RESTRICT_DIRECT_MESSAGE_ANY;
  const list = usePagedSearch<UserRecord>({
    loadPage: (page) => dispatch(isAnybody ? getProfiles(page) : getProfilesInTeam(teamId, page)),
    search: (term) => dispatch(searchProfiles(term, isAnybody ? {} : { team_id: teamId })),
    filter: findPeople,
  });
  // Who looks for one more does not mean themself.
  const isAddingMore = list.term !== '' && list.chosen.size > 0;
  return isAddingMore ? { ...list, rows: list.rows.filter(({ id }) => id !== currentUserId) } : list;
}
