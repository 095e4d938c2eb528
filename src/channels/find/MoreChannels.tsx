import { useRef, useState } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { Dispatch, Thunk } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import type { ChannelRecord } from '@/client/records';
import { useOneTask } from '@/common/useOneTask';
import { isMinimumServerVersion } from '@/common/versions';
import { getCurrentTeamId } from '@/entities/base';
import { getArchivedChannels, getChannels, searchChannels } from '@/entities/channels/actions';
import { showCreateOption } from '@/entities/channels/permissions';
import { getMyChannelMember } from '@/entities/channels/selectors';
import { getConfig, getServerVersion } from '@/entities/general/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { isAdmin, isSystemAdmin } from '@/entities/roles/helpers';
import { getCurrentUserRoles } from '@/entities/users/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { dismiss } from '@/platform/keyboard';
import { goToScreen } from '@/shell/navigation/navigation';
import { enterChannel } from '@/shell/open-channel';
import type { StoreState } from '@/store/state';
import { FormattedText } from '@/ui/FormattedText';
import { BackgroundContainer } from '@/ui/forms/BackgroundContainer';
import { AppIcon } from '@/ui/icons/AppIcon';
import { readingColumn } from '@/ui/layout/columns';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { WorkingLayout } from '@/ui/layout/WorkingLayout';
import { ChannelListRow } from '@/ui/lists/ChannelListRow';
import { SearchableList } from '@/ui/lists/SearchableList';
import { type PagedSearch, usePagedSearch } from '@/ui/lists/usePagedSearch';
import { useCloseButton } from '@/ui/screens/useCloseButton';
import { useTopBarButtons } from '@/ui/screens/useTopBarButtons';
import { BottomSheet } from '@/ui/sheets/BottomSheet';
import { makeStyleSheetFromTheme, useNavigatorStyles } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

type Kind = 'public' | 'archived';

const KINDS: readonly Kind[] = ['public', 'archived'];
/** The server's pages also hold the channels that the user is in. So many others are to come at a time. */
const ENOUGH = 25;
const ARCHIVE_SINCE = [5, 18] as const;

function canCreateChannels(state: StoreState): boolean {
  const roles = getCurrentUserRoles(state);
  const { OPEN_CHANNEL } = General;
  return showCreateOption(
    state,
    getConfig(state),
    getCurrentTeamId(state),
    OPEN_CHANNEL,
    isAdmin(roles),
    isSystemAdmin(roles),
  );
}

const canShowArchivedChannels = (state: StoreState): boolean =>
  isMinimumServerVersion(getServerVersion(state), ...ARCHIVE_SINCE);

/** The channels of the team that the user can still join. */
export function MoreChannels({ componentId }: { componentId: string }) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const { textHighlighted } = theme.colors;
  const canCreate = useSelector(canCreateChannels);
  const hasArchive = useSelector(canShowArchivedChannels);
  const [kind, setKind] = useState<Kind>('public');
  const [adding, run] = useOneTask();
  const lists = { public: useChannels('public'), archived: useChannels('archived', hasArchive) };
  const list = lists[kind];
  useNavigatorStyles(componentId, theme);

  const newChannel = intl.formatMessage({ id: 'mobile.create_channel.public' });
  useTopBarButtons(componentId, {
    left: useCloseButton('close-more-channels'),
    right: canCreate
      ? {
          id: 'create-pub-channel',
          text: intl.formatMessage({ id: 'mobile.create_channel' }),
          color: textHighlighted,
          enabled: !adding,
          onPress: () => void goToScreen('CreateChannel', newChannel, { channelType: General.OPEN_CHANNEL }),
        }
      : undefined,
  });

  const choose = (channel: ChannelRecord) =>
    run(async () => {
      dismiss();
      // A board can be read from outside, but who finds it here wants to be in it.
      await dispatch(enterChannel(channel));
    });

  const switchTo = (next: Kind) => {
    lists[next].search(list.term);
    setKind(next);
  };

  return (
    <BackgroundContainer>
      <ThemedStatusBar />
      <WorkingLayout isWorking={adding}>
        <SearchableList<ChannelRecord>
          list={list}
          listId={kind}
          loadingText={{ id: 'mobile.loading_channels' }}
          noResultsText={list.term ? undefined : { id: 'more_channels.noMore' }}
          renderItem={(row) => <ChannelListRow {...row} isArchived={kind === 'archived'} />}
          onRowPress={(_, channel) => void choose(channel)}
        >
          {hasArchive && <KindButton kind={kind} onChange={switchTo} />}
        </SearchableList>
      </WorkingLayout>
    </BackgroundContainer>
  );
}

/** Tells which channels are listed, and lets the user choose the others. */
function KindButton({ kind, onChange }: { kind: Kind; onChange: (kind: Kind) => void }) {
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const choose = () => {
    const options = [
      intl.formatMessage({ id: 'more_channels.publicChannels' }),
      intl.formatMessage({ id: 'more_channels.archivedChannels' }),
      intl.formatMessage({ id: 'mobile.post.cancel' }),
    ];
    BottomSheet.showBottomSheetWithOptions({ options, cancelButtonIndex: KINDS.length }, (index) => {
      const next = KINDS[index];
      if (next && next !== kind) onChange(next);
    });
  };
  return (
    <Touchable onPress={choose} testID="channel-kind" style={style.kind}>
      <FormattedText
        id={kind === 'archived' ? 'more_channels.showArchivedChannels' : 'more_channels.showPublicChannels'}
        style={style.kindText}
      />
      <AppIcon type="fontawesome" name="caret-down" style={style.caret} />
    </Touchable>
  );
}

const isOnOffer = ({ type }: ChannelRecord) => type === General.OPEN_CHANNEL || type === General.BB_CHANNEL;

const containing = (channels: readonly ChannelRecord[], term: string) => {
  const wanted = term.toLowerCase();
  return channels.filter(({ name, display_name }) =>
    [name, display_name].some((text) => text.toLowerCase().includes(wanted)),
  );
};

function useChannels(kind: Kind, isWanted = true): PagedSearch<ChannelRecord> {
  const dispatch = useDispatch<Dispatch>();
  const store = useStore<StoreState>();
  const teamId = useSelector(getCurrentTeamId);
  const nextPage = useRef(0);
  const isArchive = kind === 'archived';

  const withoutMine = (channels: readonly ChannelRecord[]) =>
    isArchive
      ? channels
      : channels.filter((channel) => isOnOffer(channel) && !getMyChannelMember(store.getState(), channel.id));

  const loadSome: Thunk<ChannelRecord[]> = async () => {
    const load = isArchive ? getArchivedChannels : getChannels;
    const some: ChannelRecord[] = [];
    while (some.length < ENOUGH) {
      const { data, error } = await dispatch(load(teamId, nextPage.current));
      // What has come before the failure is shown, and the failed page is asked for next.
      if (error) return some.length ? { data: some } : { error };
      if (!data.length) break;
      nextPage.current += 1;
      some.push(...withoutMine(data));
    }
    return { data: some };
  };

  return usePagedSearch<ChannelRecord>({
    loadPage: isWanted ? () => dispatch(loadSome) : undefined,
    search: async (term) => {
      const result = await dispatch(searchChannels(teamId, term, isArchive));
      return result.data ? { data: withoutMine(result.data) } : result;
    },
    filter: containing,
  });
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  kind: {
    ...readingColumn,
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 32,
    paddingHorizontal: 16,
    marginBottom: 8,
  },
  kindText: { fontWeight: '700', color: colors.textHighlighted },
  caret: { marginLeft: 8, color: colors.textHighlighted },
}));
