import { useEffect } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { BoardSegment } from '@/channels/list/BoardSegment';
import { ConversationList } from '@/channels/list/ConversationList';
import { useChannelSelection } from '@/channels/list/useChannelSelection';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { getTheme } from '@/entities/preferences/selectors';
import { getCurrentCompanyTeamId, getCurrentTeamId } from '@/entities/teams/selectors';
import { getCurrentUserId } from '@/entities/users/selectors';
import { loadChannelsForTeam } from '@/shell/views/channel';
import { NetworkIndicator } from '@/ui/connection/NetworkIndicator';
import { useNavigatorStyles } from '@/ui/theme/theme';

export type PublicChannelListProps = { componentId: string; selectedSegment: number };

/** One segment of the channels that the user can open. */
export function PublicChannelList({ componentId, selectedSegment }: PublicChannelListProps) {
  const dispatch = useDispatch<Dispatch>();
  const theme = useSelector(getTheme);
  const currentUserId = useSelector(getCurrentUserId);
  const currentTeamId = useSelector(getCurrentTeamId);
  const companyTeamId = useSelector(getCurrentCompanyTeamId);
  const openEntry = useChannelSelection();
  useNavigatorStyles(componentId, theme);

  useEffect(() => {
    if (companyTeamId) void dispatch(loadChannelsForTeam(companyTeamId));
  }, [dispatch, companyTeamId]);
  // Most people come here to open a conversation, so its screen is fetched ahead.
  useEffect(() => void import('@/channels/screen/Channel'), []);

  const isReady = currentUserId && currentTeamId;
  const { PUBLIC_BOARD, COMPANY_BOARD, DIRECT_MESSAGES } = General.SEGMENTS;
  const isBoard = selectedSegment === PUBLIC_BOARD || (selectedSegment === COMPANY_BOARD && companyTeamId);
  // A board brings its own connection bar.
  if (isReady && isBoard) return <BoardSegment componentId={componentId} />;
  return (
    <View style={{ flex: 1, backgroundColor: theme.colors.layoutTop }}>
      <NetworkIndicator />
      {/* The companies stand here for the other segments. */}
      {isReady && selectedSegment === DIRECT_MESSAGES ? <ConversationList onSelectChannel={openEntry} /> : null}
    </View>
  );
}
