import { useDeferredValue, useEffect, useMemo, useState } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { BoardSegment } from '@/channels/list/BoardSegment';
import { ConversationList } from '@/channels/list/ConversationList';
import { FilteredChannelList } from '@/channels/list/FilteredChannelList';
import { useChannelSelection } from '@/channels/list/useChannelSelection';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { lazily } from '@/common/lazily';
import { usePreventDoubleTap } from '@/common/timing';
import { getCurrentCompanyTeamId, getCurrentTeamId, getCurrentUserId } from '@/entities/base';
import { getImplicitOAuthApps } from '@/entities/integrations/actions';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { loadChannelsForTeam } from '@/shell/chat/channel';
import { showClosableModal, showModal } from '@/shell/navigation/navigation';
import { NetworkIndicator } from '@/ui/connection/NetworkIndicator';
import { ListSearchBar } from '@/ui/lists/ListSearchBar';
import { CompanyVerificationPrompt } from '@/ui/placeholders/CompanyVerificationPrompt';
import { type BarButtons, useTopBarButtons } from '@/ui/screens/useTopBarButtons';
import { useNavigatorStyles } from '@/ui/theme/theme';

const CompanyDiscoveryList = lazily(
  async () => (await import('@/companies/discovery/CompanyDiscoveryList')).CompanyDiscoveryList,
);

export type PublicChannelListProps = { componentId: string; selectedSegment: number };

/** One segment of the channels that the user can open. */
export function PublicChannelList({ componentId, selectedSegment }: PublicChannelListProps) {
  const dispatch = useDispatch<Dispatch>();
  const theme = useSelector(getTheme);
  const currentUserId = useSelector(getCurrentUserId);
  const currentTeamId = useSelector(getCurrentTeamId);
  const companyTeamId = useSelector(getCurrentCompanyTeamId);
  useNavigatorStyles(componentId, theme);
  useTopBarButtons(componentId, useWaysToChannels(selectedSegment === General.SEGMENTS.DIRECT_MESSAGES));

  useEffect(() => {
    if (companyTeamId) void dispatch(loadChannelsForTeam(companyTeamId));
  }, [dispatch, companyTeamId]);

  useEffect(() => {
    if (selectedSegment === General.SEGMENTS.COMPANY_BOARD) void dispatch(getImplicitOAuthApps());
  }, [dispatch, selectedSegment]);

  const isReady = Boolean(currentUserId && currentTeamId);
  const { PUBLIC_BOARD, COMPANY_BOARD, DIRECT_MESSAGES } = General.SEGMENTS;
  const isWithoutCompany = selectedSegment === COMPANY_BOARD && !companyTeamId;
  const isBoard = selectedSegment === PUBLIC_BOARD || selectedSegment === COMPANY_BOARD;
  if (isReady && isWithoutCompany) return <CompanyVerificationPrompt />;
  // A board brings its own connection bar.
  if (isReady && isBoard) return <BoardSegment componentId={componentId} />;
  return (
    <View style={{ flex: 1, backgroundColor: theme.colors.layoutTop }}>
      {isReady && selectedSegment === DIRECT_MESSAGES ? (
        <Conversations />
      ) : (
        <>
          <NetworkIndicator />
          {isReady && <CompanyDiscoveryList />}
        </>
      )}
    </View>
  );
}

/** The user's conversations, or what a search finds. */
function Conversations() {
  const [term, setTerm] = useState('');
  const openEntry = useChannelSelection();
  // What is typed shows at once. The rows are drawn after that, and never hold up the next letter. Keyboards put a blank
  // behind a word that was chosen.
  const searched = useDeferredValue(term.trim());
  const list = useMemo(
    () =>
      searched ? (
        <FilteredChannelList term={searched} onSelectChannel={openEntry} />
      ) : (
        <ConversationList onSelectChannel={openEntry} />
      ),
    [searched, openEntry],
  );
  return (
    <>
      <ListSearchBar value={term} placeholder="mobile.channel_drawer.search" onChange={setTerm} />
      {/* It would cover the field. */}
      <NetworkIndicator />
      {list}
    </>
  );
}

/** The buttons of the bar lead to what names the user and to what they are not in yet. */
function useWaysToChannels(areWanted: boolean): BarButtons {
  const intl = useIntl();
  const mentions = intl.formatMessage({ id: 'search_header.title2' });
  const channels = intl.formatMessage({ id: 'more_channels.title' });
  const conversation = intl.formatMessage({ id: 'mobile.more_dms.title' });

  const open = usePreventDoubleTap((show: () => unknown) => show());
  if (!areWanted) return {};
  return {
    right: [
      {
        id: 'recent-mentions',
        text: mentions,
        glyph: 'at-sign-regular',
        onPress: () => open(() => showClosableModal('RecentMentions', mentions, intl)),
      },
      {
        id: 'more-channels',
        text: channels,
        glyph: 'channel-open-regular',
        onPress: () => open(() => showModal('MoreChannels', channels)),
      },
      {
        id: 'more-dms',
        text: conversation,
        glyph: 'pen-compose-regular',
        onPress: () => open(() => showModal('MoreDirectMessages', conversation)),
      },
    ],
  };
}
