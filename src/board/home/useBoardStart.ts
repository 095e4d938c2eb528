import { useCallback, useEffect, useRef, useState } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { EventEmitter } from '@/common/events';
import { getStore } from '@/common/store-holder';
import { getCurrentChannelId, getCurrentTeamId, getCurrentUser, getCurrentUserId } from '@/entities/base';
import { getChannelStats } from '@/entities/channels/actions';
import { getIndustries, getOccupations } from '@/entities/employment/actions';
import { getImplicitOAuthApps } from '@/entities/integrations/actions';
import { hasCreatedProfile, hasEmploymentInfo } from '@/entities/users/helpers';
import { shouldShowTermsOfService } from '@/entities/users/selectors';
import { getStatusesByIds } from '@/entities/users/statuses';
import { useIntl } from '@/i18n/IntlProvider';
import { dismiss } from '@/platform/keyboard';
import { isOpen, useScreen } from '@/platform/navigation';
import { loadChannelsForTeam, markChannelViewedAndReadOnReconnect, selectInitialChannel } from '@/shell/chat/channel';
import { PushNotifications } from '@/shell/device/push-notifications';
import { followDeepLinks } from '@/shell/links/links';
import { openJoiningStep } from '@/shell/navigation/joining';
import { showTermsOfServiceModal } from '@/shell/navigation/navigation';
import { loadTimeCounters, TelemetryRecorder } from '@/shell/reports/telemetry';
import { recordLoadTime } from '@/shell/root-actions';
import { selectDefaultTeam } from '@/shell/session/team-selection';
import type { StoreState } from '@/store/state';

/** Makes sure that a team is selected, that its channels are there, and that its board is current while it shows. */
export function useTeamAndChannels() {
  const dispatch = useDispatch<Dispatch>();
  const store = useStore<StoreState>();
  const teamId = useSelector(getCurrentTeamId);
  // Missing when the app ended before the new session was stored; it comes with the session's own load.
  const isSignedIn = Boolean(useSelector(getCurrentUserId));
  const [channelsRequestFailed, setFailed] = useState(false);
  const isShown = useRef(false);

  const showBoard = useCallback(() => {
    // An open conversation stays the current channel.
    if (isOpen('Channel')) return;
    dispatch(selectInitialChannel(teamId));
    const boardId = getCurrentChannelId(store.getState());
    if (isShown.current && boardId) dispatch(markChannelViewedAndReadOnReconnect(boardId));
  }, [dispatch, store, teamId]);

  const loadChannels = useCallback(async () => {
    const { error } = await dispatch(loadChannelsForTeam(teamId));
    setFailed(Boolean(error));
    if (!error) showBoard();
  }, [dispatch, teamId, showBoard]);

  useScreen({
    screenDidAppear: () => {
      isShown.current = true;
      showBoard();
    },
    screenDidDisappear: () => {
      isShown.current = false;
    },
  });

  useEffect(() => {
    if (!isSignedIn) return;
    if (teamId) void loadChannels();
    else void dispatch(selectDefaultTeam());
  }, [isSignedIn, teamId, loadChannels, dispatch]);

  // Emptying the stored data leaves the team and takes its channels.
  useEffect(() => EventEmitter.on('RESTART_APP', () => void (teamId && loadChannels())), [teamId, loadChannels]);
  useEffect(() => EventEmitter.on('leave_team', () => void dispatch(selectDefaultTeam())), [dispatch]);
  useEffect(() => followDeepLinks(getStore()), []);

  const retryLoadChannels = () => {
    setFailed(false);
    void loadChannels();
  };
  return { channelsRequestFailed, retryLoadChannels };
}

/** Sends people who have not finished signing up back to the step that is missing. */
async function goToMissingStep({ getState }: { getState: () => StoreState }): Promise<void> {
  const user = getCurrentUser(getState());
  if (!user) return;
  if (!hasCreatedProfile(user)) await openJoiningStep('Signup');
  else if (!hasEmploymentInfo(user)) await openJoiningStep('EmploymentInfoQuestionnare');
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
  }, [dispatch, store]);

  // After a sign-up that was left at once the user is known only when the session has been loaded.
  const isKnown = useSelector((state: StoreState) => Boolean(getCurrentUser(state)));
  useEffect(() => {
    if (!isKnown) return;
    void goToMissingStep(store);
    // The quiz among the banners is one of these.
    void dispatch(getImplicitOAuthApps());
    void dispatch(getStatusesByIds([getCurrentUserId(store.getState())]));
  }, [isKnown, dispatch, store]);
}

/** What is known of the channel with which a screen begins, and the notifications that it has made needless. */
export function useBoardChannel(channelId: string | undefined): void {
  const dispatch = useDispatch<Dispatch>();
  const atStart = useRef(channelId);
  useEffect(() => {
    const { current: id } = atStart;
    if (!id) return;
    void PushNotifications.clearChannelNotifications(id);
    const frame = requestAnimationFrame(() => void dispatch(getChannelStats(id)));
    return () => cancelAnimationFrame(frame);
  }, [dispatch]);
  useEffect(
    () =>
      EventEmitter.on('channel_viewed', () => {
        if (channelId) void dispatch(getChannelStats(channelId));
      }),
    [dispatch, channelId],
  );
}
