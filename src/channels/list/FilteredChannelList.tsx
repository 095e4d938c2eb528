import { useEffect, useMemo, useState } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { ChannelItem } from '@/channels/list/ChannelItem';
import type { ChannelEntry, ChooseChannel } from '@/channels/list/channel-entry';
import { SectionTitle } from '@/channels/list/SectionTitle';
import { buildSections, SECTION_TITLES, type SearchEntry, type SectionKey } from '@/channels/list/search-sections';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { getCurrentTeamId } from '@/entities/base';
import { markGroupChannelOpen, searchChannels } from '@/entities/channels/actions';
import { getConfig } from '@/entities/general/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { searchProfiles } from '@/entities/users/actions';
import { useIntl } from '@/i18n/IntlProvider';
import { useScreen } from '@/platform/navigation';
import type { StoreState } from '@/store/state';
import { FormattedText } from '@/ui/FormattedText';
import { readingColumn } from '@/ui/layout/columns';
import { SectionedList } from '@/ui/lists/List';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

type FilteredChannelListProps = {
  term: string;
  searchOrder?: readonly SectionKey[];
  onSelectChannel: ChooseChannel;
};

type Section = { id: SectionKey; data: readonly SearchEntry[] };

const keyExtractor = ({ id }: SearchEntry): string => id;

/** The channels and people whose names contain a term. */
export function FilteredChannelList({ term, searchOrder, onSelectChannel }: FilteredChannelListProps) {
  const dispatch = useDispatch<Dispatch>();
  const store = useStore<StoreState>();
  const { locale } = useIntl();
  const style = getStyleSheet(useSelector(getTheme));
  const answered = useServerSearch(term);
  const [visits, setVisits] = useState(0);
  // Whoever comes back has read or joined something.
  useScreen({ screenDidAppear: () => setVisits((count) => count + 1) });
  // Made anew for another term and for each answer, not for all that happens in the channels meanwhile.
  // biome-ignore lint/correctness/useExhaustiveDependencies: an answer changes the store
  const sections = useMemo(
    () => buildSections(store.getState(), term, searchOrder, locale),
    [store, term, searchOrder, locale, answered, visits],
  );

  const choose = (entry: ChannelEntry) => {
    if (entry.type === General.GM_CHANNEL) void dispatch(markGroupChannelOpen(entry.id));
    onSelectChannel(entry);
  };

  return (
    <SectionedList<SearchEntry, Section>
      testID="found-channels"
      sections={sections}
      keyExtractor={keyExtractor}
      renderItem={({ item }) => (
        <ChannelItem channelId={item.id} channel={item} isUnread={item.isUnread} onSelectChannel={choose} />
      )}
      renderSectionHeader={({ section }) => <SectionTitle id={SECTION_TITLES[section.id]} inCapitals />}
      ListEmptyComponent={
        answered === term ? (
          <View style={style.nothing}>
            <FormattedText id="mobile.custom_list.no_results" style={style.nothingText} />
          </View>
        ) : null
      }
      stickySectionHeadersEnabled
      contentContainerStyle={readingColumn}
      keyboardDismissMode="on-drag"
      keyboardShouldPersistTaps="always"
      maxToRenderPerBatch={10}
      windowSize={5}
    />
  );
}

/** Asks the server for more people and channels once the term rests, and tells which term it has answered last. */
function useServerSearch(term: string): string | undefined {
  const dispatch = useDispatch<Dispatch>();
  const teamId = useSelector(getCurrentTeamId);
  const isAnybody = useSelector(getConfig).RestrictDirectMessage === General.RESTRICT_DIRECT_MESSAGE_ANY;
  const [answered, setAnswered] = useState<string>();
  useEffect(() => {
    if (!term) return;
    let isNewest = true;
    const timer = setTimeout(async () => {
      await Promise.all([
        dispatch(searchProfiles(term, { allow_inactive: true, ...(!isAnybody && { team_id: teamId }) })),
        dispatch(searchChannels(teamId, term)),
      ]);
      if (isNewest) setAnswered(term);
    }, General.SEARCH_TIMEOUT_MILLISECONDS);
    return () => {
      isNewest = false;
      clearTimeout(timer);
    };
  }, [dispatch, teamId, isAnybody, term]);
  return answered;
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  nothing: { alignItems: 'center', padding: 32 },
  nothingText: { ...Typography.Regular, color: colors.textMuted },
}));
