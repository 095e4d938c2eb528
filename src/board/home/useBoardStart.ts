import { useCallback, useEffect, useRef, useState } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { NavigationTypes } from '@/client/constants/navigation';
import { EventEmitter } from '@/common/events';
import { getIndustries, getOccupations } from '@/entities/employment/actions';
import { getTheme } from '@/entities/preferences/selectors';
import { LEAVE_TEAM_EVENT } from '@/entities/teams/actions';
import { getCurrentTeamId } from '@/entities/teams/selectors';
import { hasCreatedProfile, hasEmploymentInfo } from '@/entities/users/helpers';
import { getCurrentUser, getCurrentUserId, shouldShowTermsOfService } from '@/entities/users/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { getImageSource } from '@/platform/icons';
import { dismiss } from '@/platform/keyboard';
import { resetToTeams, showTermsOfServiceModal } from '@/shell/navigation/navigation';
import { AppRuntimeState } from '@/shell/navigation/runtime-state';
import { loadTimeCounters, TelemetryRecorder } from '@/shell/reports/telemetry';
import { recordLoadTime } from '@/shell/root-actions';
import { selectDefaultTeam } from '@/shell/session/team-selection';
import { loadChannelsForTeam, selectInitialChannel } from '@/shell/views/channel';
import type { StoreState } from '@/store/state';

/** Makes sure that a team is selected, that its channels are there, and that its board is the current channel. */
export function useTeamAndChannels() {
  const dispatch = useDispatch<Dispatch>();
  const teamId = useSelector(getCurrentTeamId);
  // Missing when the app ended before the new session was stored; it comes with the session's own load.
  const isSignedIn = Boolean(useSelector(getCurrentUserId));
  const [channelsRequestFailed, setFailed] = useState(false);

  const loadChannels = useCallback(
    async (id: string) => {
      // Who opened the app by a notification is taken to its channel, so none is selected here.
      const isChannelChosen = AppRuntimeState.getStartFromNotification();
      AppRuntimeState.setStartFromNotification(false);
      const { error } = await dispatch(loadChannelsForTeam(id));
      setFailed(Boolean(error));
      // Nor is one taken from under an open chat.
      const isChatOpen = AppRuntimeState.navigationComponentIdStack.includes('Channel');
      if (!error && !isChannelChosen && !isChatOpen) await dispatch(selectInitialChannel(id));
    },
    [dispatch],
  );

  useEffect(() => {
    if (!isSignedIn) return;
    if (teamId) void loadChannels(teamId);
    else void dispatch(selectDefaultTeam());
  }, [isSignedIn, teamId, loadChannels, dispatch]);

  // Emptying the stored data leaves the team and takes its channels.
  useEffect(
    () => EventEmitter.on(NavigationTypes.RESTART_APP, () => void (teamId && loadChannels(teamId))),
    [teamId, loadChannels],
  );
  useEffect(() => EventEmitter.on(LEAVE_TEAM_EVENT, () => void dispatch(selectDefaultTeam())), [dispatch]);

  const retryLoadChannels = () => {
    setFailed(false);
    void loadChannels(teamId);
  };
  return { channelsRequestFailed, retryLoadChannels };
}

/** Sends people who have not finished signing up back to the step that is missing. */
async function goToMissingStep({ getState }: { getState: () => StoreState }): Promise<void> {
  const user = getCurrentUser(getState());
  if (!user || (hasCreatedProfile(user) && hasEmploymentInfo(user))) return;
  const color = getTheme(getState()).colors.textDisabled;
  const icon = await getImageSource('ambrell', 'log-out-regular', 24, color);
  const options = { topBar: { rightButtons: [{ id: 'logout', icon, color, showAsAction: 'always' }] } };
  if (hasCreatedProfile(user)) {
    await resetToTeams('EmploymentInfoQuestionnare', '', { resetNavigation: true }, options);
  } else {
    await resetToTeams('Signup', '', {}, options);
  }
}

export type StartInputs = {
  /** The tabs were opened from stored credentials, so there is no sign-in to time. */
  skipMetrics?: boolean;
  /** The terms have been dealt with. */
  disableTermsModal?: boolean;
};

/** Finishes what the launch has begun, once. */
export function useLaunchEnd({ skipMetrics = false, disableTermsModal = false }: StartInputs): void {
  const dispatch = useDispatch<Dispatch>();
  const store = useStore<StoreState>();
  const intl = useIntl();
  const inputs = useRef({ skipMetrics, disableTermsModal, intl });
  useEffect(() => {
    const { skipMetrics, disableTermsModal, intl } = inputs.current;
    const state = store.getState();
    dismiss();
    if (!skipMetrics) {
      if (loadTimeCounters.initialLoad) void dispatch(recordLoadTime('Start time', 'initialLoad'));
      TelemetryRecorder.end(['start:channel_screen']);
    }
    if (shouldShowTermsOfService(state) && !disableTermsModal) void showTermsOfServiceModal(intl);

    const { industries, occupations } = state.entities.employmentInfo;
    if (!industries?.length) void dispatch(getIndustries());
    if (!occupations?.length) void dispatch(getOccupations());
    void goToMissingStep(store);
  }, [dispatch, store]);
}
