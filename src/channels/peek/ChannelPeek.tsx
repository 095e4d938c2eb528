import { useEffect, useMemo } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { getMyChannelMember } from '@/entities/channels/selectors';
import { getPostIdsInChannel } from '@/entities/posts/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { useScreen } from '@/platform/navigation';
import { PostList } from '@/posts/list/PostList';
import { markChannelViewedAndRead } from '@/shell/chat/channel';
import { loadPostsIfNecessaryWithRetry } from '@/shell/chat/channel-posts';
import type { StoreState } from '@/store/state';

export type ChannelPeekProps = { componentId: string; channelId: string };

const SHOWN = 15;

/** The newest messages of a channel, which stays unread until the user says otherwise. */
export function ChannelPeek({ channelId }: ChannelPeekProps) {
  const dispatch = useDispatch<Dispatch>();
  const { colors } = useSelector(getTheme);
  const postIds = useSelector((state: StoreState) => getPostIdsInChannel(state, channelId));
  const visiblePostIds = useMemo(() => postIds?.slice(0, SHOWN), [postIds]);
  const lastViewedAt = useSelector((state: StoreState) => getMyChannelMember(state, channelId)?.last_viewed_at);
  useEffect(() => {
    void dispatch(loadPostsIfNecessaryWithRetry(channelId));
  }, [dispatch, channelId]);
  useScreen({
    navigationButtonPressed: ({ buttonId }) => {
      if (buttonId === 'action-mark-as-read') dispatch(markChannelViewedAndRead(channelId));
    },
  });
  return (
    <View style={{ backgroundColor: colors.layoutBottom, flex: 1 }}>
      <PostList
        postIds={visiblePostIds}
        renderReplies
        indicateNewMessages
        lastViewedAt={lastViewedAt}
        channelId={channelId}
      />
    </View>
  );
}
