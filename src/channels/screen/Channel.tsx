import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { ChannelNavBar } from '@/channels/screen/ChannelNavBar';
import { ChannelNavBarPlaceholder } from '@/channels/screen/ChannelNavBarPlaceholder';
import { ReplyBar } from '@/channels/screen/ReplyBar';
import { type ChannelInputs, useChannelBase } from '@/channels/screen/useChannelBase';
import { useCurrentPostIds } from '@/channels/screen/useCurrentPostIds';
import { InteractiveDialogController } from '@/composer/dialogs/InteractiveDialogController';
import { PostTextbox } from '@/composer/PostTextbox';
import { getTheme } from '@/entities/preferences/selectors';
import { KeyboardBar } from '@/platform/keyboard';
import { ChannelPostList } from '@/posts/list/ChannelPostList';
import { isThere } from '@/shell/navigation/known-screens';
import { popTopScreen } from '@/shell/navigation/navigation';
import { getListState } from '@/shell/views/selectors';
import type { StoreState } from '@/store/state';
import { NetworkIndicator } from '@/ui/connection/NetworkIndicator';
import { BackgroundContainer } from '@/ui/forms/BackgroundContainer';
import { KeyboardLayout } from '@/ui/layout/KeyboardLayout';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { ChannelLoader } from '@/ui/placeholders/ChannelLoader';
import { FailedNetworkAction } from '@/ui/placeholders/FailedNetworkAction';

/** One conversation: its messages and where the next one is written. */
export function Channel({ componentId, ...inputs }: ChannelInputs & { componentId: string }) {
  const theme = useSelector(getTheme);
  const base = useChannelBase(inputs);
  const { currentChannelId, channelsRequestFailed } = base;
  const repliedPostId = useSelector((state: StoreState) => state.views.post.replyPostAction) ?? undefined;
  const close = () => popTopScreen(componentId);

  if (!currentChannelId) {
    return (
      <BackgroundContainer>
        <ChannelNavBarPlaceholder />
        {channelsRequestFailed ? (
          <FailedNetworkAction onRetry={() => void base.retryLoadChannels()} theme={theme} />
        ) : (
          <ChannelLoader channelIsLoading />
        )}
      </BackgroundContainer>
    );
  }
  return (
    <BackgroundContainer>
      <ThemedStatusBar />
      <ChannelNavBar onPress={isThere('ChannelInfo') ? base.goToChannelInfo : undefined} onBack={close} />
      <NetworkIndicator />
      <KeyboardLayout>
        <View style={{ flex: 1 }}>
          <CurrentPosts channelId={currentChannelId} />
          <ReplyBar />
        </View>
        <KeyboardBar>
          <PostTextbox
            key={currentChannelId}
            ref={base.postTextbox}
            channelId={currentChannelId}
            screenId={componentId}
            repliedPostId={repliedPostId}
            onCloseChannel={close}
          />
        </KeyboardBar>
      </KeyboardLayout>
      <InteractiveDialogController theme={theme} />
    </BackgroundContainer>
  );
}

function CurrentPosts({ channelId }: { channelId: string }) {
  const {
    failed,
    refreshing = false,
    hasMore = true,
  } = useSelector((state: StoreState) => getListState(state, channelId));
  return (
    <ChannelPostList
      channelId={channelId}
      postIds={useCurrentPostIds()}
      lastViewedAt={useSelector(({ views }: StoreState) => views.channel.lastChannelViewTime[channelId])}
      loadMorePostsVisible={hasMore}
      refreshing={refreshing}
      channelRefreshingFailed={failed}
    />
  );
}
