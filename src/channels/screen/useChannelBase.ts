import { useCallback, useEffect, useRef } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { isRefused } from '@/common/errors';
import { EventEmitter } from '@/common/events';
import { useSteady } from '@/common/useSteady';
import type { PostTextboxHandle } from '@/composer/PostTextbox';
import { getCurrentTeamId, getCurrentUserId } from '@/entities/base';
import { getChannelStats, getMyChannelMember as loadMyMember } from '@/entities/channels/actions';
import { getAllChannels, getChannel, getMyChannelMember } from '@/entities/channels/selectors';
import { getPost } from '@/entities/posts/selectors';
import { getMissingProfilesByIds } from '@/entities/users/profiles';
import { useIntl } from '@/i18n/IntlProvider';
import { afterInteractions, isOpen, useScreen } from '@/platform/navigation';
import { afterPainting } from '@/platform/painting';
import { selectInitialChannel, viewChannel } from '@/shell/chat/channel';
import { endAnswers, replyPostAction } from '@/shell/chat/post';
import { PushNotifications } from '@/shell/device/push-notifications';
import { goToScreen } from '@/shell/navigation/navigation';
import { notePlace } from '@/shell/navigation/place';
import type { StoreState } from '@/store/state';

/** What a channel screen does apart from its layout. */
export function useChannelBase(channelId: string) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const postTextbox = useRef<PostTextboxHandle>(null);
  const store = useStore<StoreState>();
  useScreen({
    screenDidAppear: () => {
      // What was to be answered in a channel that lay over this one is not meant here.
      const state = store.getState();
      const answered = getPost(state, state.views.post.replyPostAction ?? '');
      if (answered && answered.channel_id !== channelId) void dispatch(replyPostAction(null));
    },
  });
  useCurrentWhileOpen(channelId);
  useEndOfCovered(channelId);

  const goToChannelInfo = () => {
    postTextbox.current?.blur();
    void goToScreen('ChannelInfo', intl.formatMessage({ id: 'mobile.routes.channelInfo' }), { channelId });
  };

  useEffect(() => EventEmitter.on('BLUR_POST_TEXTBOX', () => postTextbox.current?.blur()), []);

  useEffect(() => {
    const updateStats = () => void dispatch(getChannelStats(channelId));
    dispatch(endAnswers(channelId));
    // Whoever is gone from the server is not among those whom it names at the start.
    const teammateId = getChannel(store.getState(), channelId)?.teammate_id;
    if (teammateId) void dispatch(getMissingProfilesByIds([teammateId]));
    void PushNotifications.clearChannelNotifications(channelId);
    const asking = afterInteractions(updateStats);
    const stop = EventEmitter.on('channel_viewed', updateStats);
    return () => {
      asking.remove();
      stop();
    };
  }, [dispatch, store, channelId]);

  return { postTextbox, goToChannelInfo };
}

/**
 * Who comes back to a channel that was lost while other screens lay over it is told so, as if it had been open. The server is
 * asked first: the stored data may have been emptied, and be on its way again.
 */
function useEndOfCovered(channelId: string): void {
  const dispatch = useDispatch<Dispatch>();
  const store = useStore<StoreState>();
  const name = useRef('');
  name.current = useSelector((state: StoreState) => getAllChannels(state)[channelId]?.display_name) ?? name.current;

  const tellOfLoss = async () => {
    if (getMyChannelMember(store.getState(), channelId)) return;
    const place = notePlace();
    const { error } = await dispatch(loadMyMember(channelId));
    if (!error || !isRefused(error) || place.isLeft()) return;
    const lost = { id: channelId, name: name.current, isArchived: false };
    EventEmitter.emit('switch_to_default_channel', getCurrentTeamId(store.getState()), lost);
  };
  useScreen({ screenDidAppear: () => void tellOfLoss() });
}

/**
 * The channel becomes the current one whenever it is shown, also when the user comes back to it. With the last
 * conversation closed the board is current again, so that no later message counts as read unseen.
 */
function useCurrentWhileOpen(channelId: string): void {
  const dispatch = useDispatch<Dispatch>();
  const store = useStore<StoreState>();
  const isShown = useRef(false);

  const leave = useCallback(() => {
    const state = store.getState();
    if (!isOpen('Channel') && getCurrentUserId(state)) dispatch(selectInitialChannel(getCurrentTeamId(state)));
  }, [dispatch, store]);

  const view = useSteady(() => {
    if (isShown.current) dispatch(viewChannel(channelId));
  });

  useScreen({
    screenDidAppear: () => {
      isShown.current = true;
      // First of all its messages show.
      afterPainting(view);
    },
    screenDidDisappear: () => {
      isShown.current = false;
      leave();
    },
  });
  // It may be given another channel while it is open, and be closed while another screen covers it.
  // biome-ignore lint/correctness/useExhaustiveDependencies: another channel is viewed anew
  useEffect(view, [view, channelId]);
  useEffect(() => leave, [leave]);
}
