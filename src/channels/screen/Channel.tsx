import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { ChannelNavBar } from '@/channels/screen/ChannelNavBar';
import { ReplyBar } from '@/channels/screen/ReplyBar';
import { useChannelBase } from '@/channels/screen/useChannelBase';
import { InteractiveDialogController } from '@/composer/dialogs/InteractiveDialogController';
import { POST_TEXTBOX_HEIGHT, PostTextbox } from '@/composer/PostTextbox';
import { getCurrentChannelId } from '@/entities/base';
import { getAllChannels, getMyChannelMember } from '@/entities/channels/selectors';
import { getShownPostIds } from '@/entities/posts/selectors';
import { KeyboardBar } from '@/platform/keyboard';
import { ChannelPostList } from '@/posts/list/ChannelPostList';
import { getListState } from '@/shell/chat/selectors';
import { popTopScreen } from '@/shell/navigation/navigation';
import type { StoreState } from '@/store/state';
import { NetworkIndicator } from '@/ui/connection/NetworkIndicator';
import { BackgroundContainer } from '@/ui/forms/BackgroundContainer';
import { KeyboardLayout } from '@/ui/layout/KeyboardLayout';
import { Later } from '@/ui/layout/Later';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { ChannelLoader } from '@/ui/placeholders/ChannelLoader';

/** One conversation: its messages and where the next one is written. */
export function Channel({ componentId, channelId }: { componentId: string; channelId: string }) {
  const { postTextbox, goToChannelInfo } = useChannelBase(channelId);
  const repliedPostId = useSelector((state: StoreState) => state.views.post.replyPostAction) ?? undefined;
  // The stored data may be emptied and loaded anew meanwhile.
  const isKnown = useSelector((state: StoreState) => getAllChannels(state)[channelId] !== undefined);
  const close = () => popTopScreen(componentId);
  const navBar = <ChannelNavBar channelId={channelId} onPress={goToChannelInfo} onBack={close} />;

  if (!isKnown) {
    return (
      <BackgroundContainer>
        {navBar}
        <ChannelLoader channelIsLoading />
      </BackgroundContainer>
    );
  }
  return (
    <BackgroundContainer>
      <ThemedStatusBar />
      {navBar}
      <NetworkIndicator />
      <KeyboardLayout>
        <View style={{ flex: 1 }}>
          <Posts channelId={channelId} />
          <ReplyBar screenId={componentId} />
        </View>
        <Later height={POST_TEXTBOX_HEIGHT}>
          <KeyboardBar>
            <PostTextbox
              key={channelId}
              ref={postTextbox}
              channelId={channelId}
              screenId={componentId}
              repliedPostId={repliedPostId}
              onCloseChannel={close}
            />
          </KeyboardBar>
        </Later>
      </KeyboardLayout>
      <InteractiveDialogController />
    </BackgroundContainer>
  );
}

function Posts({ channelId }: { channelId: string }) {
  const {
    failed,
    refreshing = false,
    hasMore = true,
  } = useSelector((state: StoreState) => getListState(state, channelId));
  return (
    <ChannelPostList
      channelId={channelId}
      postIds={useSelector((state: StoreState) => getShownPostIds(state, channelId))}
      lastViewedAt={useSelector((state: StoreState) => getLastViewedAt(state, channelId))}
      loadMorePostsVisible={hasMore}
      refreshing={refreshing}
      channelRefreshingFailed={failed}
    />
  );
}

/** When the user was here before, also in the first frame, when the channel is not yet the current one. */
const getLastViewedAt = (state: StoreState, channelId: string): number | undefined =>
  channelId === getCurrentChannelId(state)
    ? state.views.channel.lastChannelViewTime[channelId]
    : getMyChannelMember(state, channelId)?.last_viewed_at;
