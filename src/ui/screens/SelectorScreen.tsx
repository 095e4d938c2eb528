import { useMemo, useRef } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { ViewTypes } from '@/client/constants/views';
import type { ChannelRecord, UserRecord } from '@/client/records';
import { getCurrentTeamId } from '@/entities/base';
import { getChannels, searchChannels } from '@/entities/channels/actions';
import { filterChannelsMatchingTerm } from '@/entities/channels/helpers';
import { getTheme } from '@/entities/preferences/selectors';
import { getProfiles, searchProfiles } from '@/entities/users/actions';
import { filterProfilesMatchingTerm } from '@/entities/users/helpers';
import { popTopScreen } from '@/shell/navigation/navigation';
import type { StoreState } from '@/store/state';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { ChannelListRow } from '@/ui/lists/ChannelListRow';
import { type Option, OptionListRow } from '@/ui/lists/OptionListRow';
import { createProfilesSections, loadingText } from '@/ui/lists/profile-sections';
import { SearchableList, type SearchableListProps } from '@/ui/lists/SearchableList';
import { UserListRow } from '@/ui/lists/UserListRow';
import { type RowSource, usePagedSearch } from '@/ui/lists/usePagedSearch';
import { useNavigatorStyles } from '@/ui/theme/theme';

type ScreenProps = { componentId: string };

/** The picker behind the menus of messages and dialogs. The menu leaves its request in the store. */
export function SelectorScreen({ componentId }: ScreenProps) {
  const { dataSource, options } = useSelector((state: StoreState) => state.views.post.selectedMenuAction);
  if (dataSource === ViewTypes.DATA_SOURCE_USERS) return <UserSelector componentId={componentId} />;
  if (dataSource === ViewTypes.DATA_SOURCE_CHANNELS) return <ChannelSelector componentId={componentId} />;
  return <OptionSelector componentId={componentId} options={dataSource ? [] : (options ?? [])} />;
}

function UserSelector(props: ScreenProps) {
  const dispatch = useDispatch<Dispatch>();
  return (
    <Selector<UserRecord>
      {...props}
      source={{
        loadPage: (page) => dispatch(getProfiles(page, General.PROFILE_CHUNK_SIZE)),
        search: (term) => dispatch(searchProfiles(term)),
        filter: filterProfilesMatchingTerm,
      }}
      toSections={createProfilesSections}
      loadingText={loadingText}
      renderItem={(row) => <UserListRow {...row} />}
    />
  );
}

function ChannelSelector(props: ScreenProps) {
  const dispatch = useDispatch<Dispatch>();
  const teamId = useSelector(getCurrentTeamId);
  return (
    <Selector<ChannelRecord>
      {...props}
      source={{
        loadPage: (page) => dispatch(getChannels(teamId, page, General.CHANNELS_CHUNK_SIZE)),
        search: (term) => dispatch(searchChannels(teamId, term)),
        filter: filterChannelsMatchingTerm,
      }}
      loadingText={{ id: 'mobile.loading_channels' }}
      renderItem={(row) => <ChannelListRow {...row} />}
    />
  );
}

function OptionSelector({ options, ...props }: ScreenProps & { options: Option[] }) {
  const rows = useMemo(() => options.map((option) => ({ ...option, id: option.value })), [options]);
  return (
    <Selector<Option & { id: string }>
      {...props}
      source={{
        rows,
        filter: (all, term) => all.filter(({ text }) => text.toLowerCase().startsWith(term.toLowerCase())),
      }}
      loadingText={{ id: 'mobile.loading_options' }}
      renderItem={(row) => <OptionListRow {...row} />}
    />
  );
}

type SelectorProps<T> = ScreenProps & { source: RowSource<T> } & Pick<
    SearchableListProps<T>,
    'toSections' | 'loadingText' | 'renderItem'
  >;

function Selector<T extends { id: string }>({ componentId, source, ...list }: SelectorProps<T>) {
  const theme = useSelector(getTheme);
  const onSelect = useSelector((state: StoreState) => state.views.post.selectedMenuAction.onSelect);
  const hasChosen = useRef(false);
  useNavigatorStyles(componentId, theme);

  const choose = (_: string, row: T) => {
    if (hasChosen.current) return;
    hasChosen.current = true;
    // First, so that whoever is told is back where they have asked.
    popTopScreen(componentId);
    onSelect?.(row);
  };

  return (
    <View style={{ flex: 1, backgroundColor: theme.colors.absoluteLight }}>
      <ThemedStatusBar />
      <SearchableList {...list} list={usePagedSearch(source)} onRowPress={choose} />
    </View>
  );
}
