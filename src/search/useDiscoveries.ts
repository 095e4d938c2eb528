import { useCallback, useEffect } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { NavigationTypes } from '@/client/constants/navigation';
import { EventEmitter } from '@/common/events';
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

  const load = useCallback(() => {
    if (!userId) return;
    const state = store.getState();
    const companyTeamId = getCurrentCompanyTeamId(state);
    void dispatch(getRatedCompanyTeams(userId));
    void dispatch(getCompanyList());
    if (companyTeamId && !getChannelsInTeam(state)[companyTeamId]) void dispatch(loadChannelsForTeam(companyTeamId));
    if (!Object.keys(getSubscribedChannels(state)).length) void dispatch(loadSubscribedChannels(userId));
  }, [dispatch, store, userId]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each new connection is a reason to ask again
  useEffect(() => {
    // The tab is there from the start, and the board comes first.
    const stop = afterInteractions(load);
    return () => stop.remove();
  }, [load, lastConnectAt]);

  // Emptying the stored data takes the lists too.
  useEffect(() => EventEmitter.on(NavigationTypes.RESTART_APP, load), [load]);
}
