import { type RefObject, useEffect, useRef } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { HomeFeed } from '@/board/home/HomeFeed';
import { type StartInputs, useBoardChannel, useLaunchEnd, useTeamAndChannels } from '@/board/home/useBoardStart';
import type { BulletinPostListHandle } from '@/board/list/BulletinPostList';
import { openThread } from '@/board/open-thread';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { EventEmitter } from '@/common/events';
import { toText } from '@/common/to-text';
import { InteractiveDialogController } from '@/composer/dialogs/InteractiveDialogController';
import { AppConfig } from '@/config';
import { getCurrentTeamBoardId, getMyChannelMember } from '@/entities/channels/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { onTabPressed, onTabSelected } from '@/platform/navigation';
import { flashMessage, showClientUpdgradeOverlay } from '@/shell/navigation/navigation';
import type { StoreState } from '@/store/state';
import { NetworkIndicator } from '@/ui/connection/NetworkIndicator';
import { BackgroundContainer } from '@/ui/forms/BackgroundContainer';
import { ChannelLoader } from '@/ui/placeholders/ChannelLoader';
import { FailedNetworkAction } from '@/ui/placeholders/FailedNetworkAction';
import { useNavigatorStyles } from '@/ui/theme/theme';

/** The team's own board, if the user is in it. */
function getBoardChannelId(state: StoreState): string | undefined {
  const id = getCurrentTeamBoardId(state);
  return id && getMyChannelMember(state, id) ? id : undefined;
}

/** The home tab: the newest or most popular bulletins of all boards that the user is in. */
export function Board({ componentId, ...inputs }: StartInputs & { componentId: string }) {
  const theme = useSelector(getTheme);
  const currentChannelId = useSelector(getBoardChannelId);
  const feed = useRef<BulletinPostListHandle>(null);
  const { channelsRequestFailed, retryLoadChannels } = useTeamAndChannels();
  useLaunchEnd(inputs);
  useBoardChannel(currentChannelId);
  useOpenedNotifications();
  useTabPressedAgain(feed);
  useNavigatorStyles(componentId, theme);
  useEffect(() => {
    if (AppConfig.EnableMobileClientUpgrade) showClientUpdgradeOverlay();
  }, []);

  if (!currentChannelId) {
    return (
      <BackgroundContainer>
        <View style={{ flex: 1 }}>
          {channelsRequestFailed ? (
            <FailedNetworkAction onRetry={retryLoadChannels} theme={theme} />
          ) : (
            <ChannelLoader height={360} channelIsLoading backgroundColor={theme.colors.layoutTop} />
          )}
        </View>
      </BackgroundContainer>
    );
  }
  return (
    <View style={{ flex: 1 }}>
      <NetworkIndicator />
      <HomeFeed ref={feed} />
      <InteractiveDialogController />
    </View>
  );
}

/** Takes whoever has opened a notification to the thread that it speaks of. */
function useOpenedNotifications(): void {
  const dispatch = useDispatch<Dispatch>();
  useEffect(
    () =>
      EventEmitter.on('NOTIFICATION_IN_APP', ({ payload }) => {
        if (!payload) return;
        const rootId = toText(payload.root_id) || toText(payload.post_id);
        if (rootId) dispatch(openThread(rootId, toText(payload.channel_id), toText(payload.post_id)));
        else flashMessage(General.FEEDBACK_TYPES.INFO, toText(payload.channel_name), toText(payload.message));
      }),
    [dispatch],
  );
}

/** The home tab, pressed while it is shown, leads back to the newest bulletin. */
function useTabPressedAgain(feed: RefObject<BulletinPostListHandle | null>): void {
  const selectedTabIndex = useRef(0);
  useEffect(() => {
    const selected = onTabSelected((event) => {
      selectedTabIndex.current = event.selectedTabIndex;
    });
    const pressed = onTabPressed(({ tabIndex }) => {
      if (tabIndex === 0 && selectedTabIndex.current === 0) feed.current?.scrollToBottom();
    });
    return () => {
      selected.remove();
      pressed.remove();
    };
  }, [feed]);
}
