import { useEffect } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { useLaunchEnd, useTeamAndChannels } from '@/board/home/useBoardStart';
import type { Dispatch } from '@/client/actions/types';
import { lazily } from '@/common/lazily';
import * as teamActions from '@/entities/teams/actions';
import { getCompanyList } from '@/entities/teams/selectors';
import { getCurrentUserId } from '@/entities/users/selectors';
import type { StoreState } from '@/store/state';
import { NetworkIndicator } from '@/ui/connection/NetworkIndicator';
import { BackgroundContainer } from '@/ui/forms/BackgroundContainer';

// A screen of its own too; what two screens share would be loaded at every start.
const Search = lazily(async () => (await import('@/search/Search')).Search);

/** The search as a first screen, which brings the channels and companies that it looks through. */
export function ChannelSuggestion({ componentId, skipMetrics }: { componentId: string; skipMetrics?: boolean }) {
  const dispatch = useDispatch<Dispatch>();
  const store = useStore<StoreState>();
  const currentUserId = useSelector(getCurrentUserId);
  useTeamAndChannels();
  useLaunchEnd({ skipMetrics, disableTermsModal: true });

  useEffect(() => {
    if (!Object.keys(getCompanyList(store.getState())).length) void dispatch(teamActions.getCompanyList());
    if (currentUserId) void dispatch(teamActions.getRatedCompanyTeams(currentUserId));
  }, [dispatch, store, currentUserId]);

  return (
    <BackgroundContainer>
      <NetworkIndicator />
      <View style={{ flex: 1, marginTop: 16 }}>
        <Search componentId={componentId} />
      </View>
    </BackgroundContainer>
  );
}
