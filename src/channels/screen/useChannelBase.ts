import { useCallback, useEffect, useRef, useState } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { NavigationTypes } from '@/client/constants/navigation';
import { WebsocketEvents } from '@/client/constants/websocket-events';
import { EventEmitter } from '@/common/events';
import type { PostTextboxHandle } from '@/composer/PostTextbox';
import { getChannelStats } from '@/entities/channels/actions';
import { getCurrentChannelId } from '@/entities/channels/selectors';
import { LEAVE_TEAM_EVENT } from '@/entities/teams/actions';
import { getCurrentCompanyTeamId, getCurrentTeamId } from '@/entities/teams/selectors';
import { getCurrentUserId, shouldShowTermsOfService } from '@/entities/users/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { useScreen } from '@/platform/navigation';
import { PushNotifications } from '@/shell/device/push-notifications';
import { goToScreen, showTermsOfServiceModal } from '@/shell/navigation/navigation';
import { loadTimeCounters, TelemetryRecorder } from '@/shell/reports/telemetry';
import { recordLoadTime } from '@/shell/root-actions';
import { selectDefaultTeam } from '@/shell/session/team-selection';
import {
  handleSelectChannel,
  loadChannelsForTeam,
  selectInitialChannel,
  setChannelLoading,
} from '@/shell/views/channel';
import { replyPostAction } from '@/shell/views/post';
import type { StoreState } from '@/store/state';

export type ChannelInputs = {
  /** The channels of the user's company are loaded in place of those of the current team. */
  companyTeam?: boolean;
  skipMetrics?: boolean;
  disableTermsModal?: boolean;
};

/** What a channel screen does apart from its layout. It always shows the channel that is current in the store. */
export function useChannelBase({ companyTeam = false, skipMetrics = false, disableTermsModal = false }: ChannelInputs) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const postTextbox = useRef<PostTextboxHandle>(null);
  const currentChannelId = useSelector(getCurrentChannelId);
  const currentTeamId = useSelector(companyTeam ? getCurrentCompanyTeamId : getCurrentTeamId);
  const [channelsRequestFailed, setChannelsRequestFailed] = useState(false);

  const retryLoadChannels = async () => {
    const { error } = await dispatch(loadChannelsForTeam(currentTeamId));
    setChannelsRequestFailed(Boolean(error));
    if (!error) await dispatch(selectInitialChannel(currentTeamId));
  };

  const goToChannelInfo = () => {
    postTextbox.current?.blur();
    void goToScreen('ChannelInfo', intl.formatMessage({ id: 'mobile.routes.channelInfo', defaultMessage: 'Info' }));
  };

  useEffect(() => {
    const stops = [
      EventEmitter.on(NavigationTypes.BLUR_POST_TEXTBOX, () => postTextbox.current?.blur()),
      EventEmitter.on(LEAVE_TEAM_EVENT, () => void dispatch(selectDefaultTeam())),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [dispatch]);

  useEffect(() => {
    if (!currentChannelId) return;
    const updateStats = () => void dispatch(getChannelStats(currentChannelId));
    void PushNotifications.clearChannelNotifications(currentChannelId);
    dispatch(setChannelLoading(false));
    const frame = requestAnimationFrame(updateStats);
    const stop = EventEmitter.on(WebsocketEvents.CHANNEL_VIEWED, updateStats);
    return () => {
      cancelAnimationFrame(frame);
      stop();
    };
  }, [dispatch, currentChannelId]);

  useOpening({ skipMetrics, disableTermsModal });
  useOwnChannel(currentChannelId);

  return { postTextbox, currentChannelId, channelsRequestFailed, retryLoadChannels, goToChannelInfo };
}

/** Done once, when the screen opens. */
function useOpening({ skipMetrics, disableTermsModal }: Required<Omit<ChannelInputs, 'companyTeam'>>): void {
  const dispatch = useDispatch<Dispatch>();
  const store = useStore<StoreState>();
  const intl = useIntl();
  const inputs = useRef({ skipMetrics, disableTermsModal, intl });
  useEffect(() => {
    const { skipMetrics, disableTermsModal, intl } = inputs.current;
    // What was to be answered on another screen is not meant here.
    void dispatch(replyPostAction(null));
    if (loadTimeCounters.initialLoad && !skipMetrics) dispatch(recordLoadTime('Start time', 'initialLoad'));
    if (shouldShowTermsOfService(store.getState()) && !disableTermsModal) void showTermsOfServiceModal(intl);
    if (!skipMetrics) TelemetryRecorder.end(['start:channel_screen']);
  }, [dispatch, store]);
}

/** Whoever opens another screen for a channel makes it current a moment before. */
const SETTLE_TIME = 1000;

/** The channel screens that are open, one above the other. */
let openScreens = 0;

/**
 * Another channel may be opened above this one. When the user comes back, this one is current again; and when the last
 * one is closed, the board is, so that no later message counts as read unseen.
 */
function useOwnChannel(currentChannelId: string): void {
  const dispatch = useDispatch<Dispatch>();
  const store = useStore<StoreState>();
  const own = useRef(currentChannelId);
  const isCovered = useRef(false);
  const settling = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => {
    if (isCovered.current) return;
    settling.current = setTimeout(() => {
      own.current = currentChannelId;
    }, SETTLE_TIME);
    return () => clearTimeout(settling.current);
  }, [currentChannelId]);

  useScreen({
    screenDidAppear: () => {
      isCovered.current = false;
      if (own.current && own.current !== getCurrentChannelId(store.getState())) {
        void dispatch(handleSelectChannel(own.current));
      }
    },
    screenDidDisappear: () => {
      isCovered.current = true;
      clearTimeout(settling.current);
    },
  });

  const close = useCallback(() => {
    openScreens -= 1;
    const state = store.getState();
    if (openScreens === 0 && getCurrentUserId(state)) void dispatch(selectInitialChannel(getCurrentTeamId(state)));
  }, [dispatch, store]);
  useEffect(() => {
    openScreens += 1;
    return close;
  }, [close]);
}
