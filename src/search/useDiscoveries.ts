import { useEffect } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { getCurrentCompanyTeamId, getCurrentUserId } from '@/entities/base';
import { getSubscribedChannels as loadSubscribedChannels } from '@/entities/channels/actions';
import { getChannelsInTeam, getSubscribedChannels } from '@/entities/channels/selectors';
import { getCompanyList, getRatedCompanyTeams } from '@/entities/teams/loading';
import { afterInteractions } from '@/platform/navigation';
import { loadChannelsForTeam } from '@/shell/chat/channel';
import type { StoreState } from '@/store/state';

/** Loads the companies and topics that can be looked through, also again after the connection was lost. */
export function useDiscoveries(): void {
  const dispatch = useDispatch<Dispatch>();
  const store = useStore<StoreState>();
  const userId = useSelector(getCurrentUserId);
  const lastConnectAt = useSelector((state: StoreState) => state.websocket.lastConnectAt);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each new connection is a reason to ask again
  useEffect(() => {
    if (!userId) return;
    // The tab is there from the start, and the board comes first.
    const stop = afterInteractions(() => {
      const state = store.getState();
      const companyTeamId = getCurrentCompanyTeamId(state);
      void dispatch(getRatedCompanyTeams(userId));
      void dispatch(getCompanyList());
      if (companyTeamId && !getChannelsInTeam(state)[companyTeamId]) void dispatch(loadChannelsForTeam(companyTeamId));
      if (!Object.keys(getSubscribedChannels(state)).length) void dispatch(loadSubscribedChannels(userId));
    });
    return () => stop.remove();
  }, [dispatch, store, userId, lastConnectAt]);
}
