import { useCallback, useEffect, useRef } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { emptyScreen } from '@/app/EmptyScreen';
import type { Dispatch } from '@/client/actions/types';
import { NavigationTypes } from '@/client/constants/navigation';
import { EventEmitter } from '@/common/events';
import { getIndustries, getOccupations } from '@/entities/employment/actions';
import { LEAVE_TEAM_EVENT } from '@/entities/teams/actions';
import { getCurrentTeamId } from '@/entities/teams/selectors';
import { AppRuntimeState } from '@/shell/runtime-state';
import { selectDefaultTeam } from '@/shell/team-selection';
import { loadChannelsForTeam, selectInitialChannel } from '@/shell/views/channel';
import type { StoreState } from '@/store/state';

/** Makes sure that a team is selected, that its channels are there, and that its board is the current channel. */
function useTeamAndChannels(): void {
  const dispatch = useDispatch<Dispatch>();
  const teamId = useSelector(getCurrentTeamId);

  const loadChannels = useCallback(
    async (id: string) => {
      // Who opened the app by a notification is taken to its channel, so none is selected here.
      const isChannelChosen = AppRuntimeState.getStartFromNotification();
      AppRuntimeState.setStartFromNotification(false);
      const { error } = await dispatch(loadChannelsForTeam(id));
      if (!error && !isChannelChosen) await dispatch(selectInitialChannel(id));
    },
    [dispatch],
  );

  useEffect(() => {
    if (teamId) void loadChannels(teamId);
    else void dispatch(selectDefaultTeam());
  }, [teamId, loadChannels, dispatch]);

  // Emptying the stored data leaves the team and takes its channels.
  useEffect(
    () => EventEmitter.on(NavigationTypes.RESTART_APP, () => void (teamId && loadChannels(teamId))),
    [teamId, loadChannels],
  );
  useEffect(() => EventEmitter.on(LEAVE_TEAM_EVENT, () => void dispatch(selectDefaultTeam())), [dispatch]);
}

/** The industries and occupations that people choose from. */
function useEmploymentLists(): void {
  const dispatch = useDispatch<Dispatch>();
  const { industries, occupations } = useSelector((state: StoreState) => state.entities.employmentInfo);
  const atStart = useRef({ industries, occupations });
  useEffect(() => {
    if (!atStart.current.industries?.length) void dispatch(getIndustries());
    if (!atStart.current.occupations?.length) void dispatch(getOccupations());
  }, [dispatch]);
}

const Empty = emptyScreen('Board');

/** The home tab as far as it is built: it loads what the other screens rely on, and shows its name. */
export function EmptyBoard() {
  useTeamAndChannels();
  useEmploymentLists();
  return <Empty />;
}
