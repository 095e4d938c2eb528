import { useCallback, useEffect, useMemo } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { getUnreadMessageCount } from '@/entities/channels/helpers';
import { getAllChannels, getMyChannelMember } from '@/entities/channels/selectors';
import { getPostIdsInChannel } from '@/entities/posts/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { ChannelIntro } from '@/posts/list/ChannelIntro';
import { PostList } from '@/posts/list/PostList';
import { useRetryWhenConnected } from '@/posts/list/useRetryWhenConnected';
import { markChannelViewedAndRead } from '@/shell/chat/channel';
import { loadPostsIfNecessaryWithRetry } from '@/shell/chat/channel-posts';
import { getListState } from '@/shell/chat/selectors';
import type { StoreState } from '@/store/state';
import { FailedNetworkAction } from '@/ui/placeholders/FailedNetworkAction';
import { Loading } from '@/ui/placeholders/Loading';
import { useCloseButton } from '@/ui/screens/useCloseButton';
import { useTopBarButtons } from '@/ui/screens/useTopBarButtons';
import { useNavigatorStyles } from '@/ui/theme/theme';

export type ChannelPeekProps = { componentId: string; channelId: string };

const SHOWN = 15;

/** The newest messages of a channel, which stays unread until the user says otherwise. */
export function ChannelPeek({ componentId, channelId }: ChannelPeekProps) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const { colors } = theme;
  const postIds = useSelector((state: StoreState) => getPostIdsInChannel(state, channelId));
  const visiblePostIds = useMemo(() => postIds?.slice(0, SHOWN), [postIds]);
  const lastViewedAt = useSelector((state: StoreState) => getMyChannelMember(state, channelId)?.last_viewed_at);
  const { hasMore = true, failed } = useSelector((state: StoreState) => getListState(state, channelId));
  const isEmpty = !postIds?.length;
  const hasOlder = hasMore || (postIds?.length ?? 0) > SHOWN;
  const isUnread = useSelector((state: StoreState) => {
    const channel = getAllChannels(state)[channelId];
    const member = getMyChannelMember(state, channelId);
    return Boolean(channel && member && getUnreadMessageCount(channel, member) > 0);
  });
  const loadPosts = useCallback(() => void dispatch(loadPostsIfNecessaryWithRetry(channelId)), [dispatch, channelId]);
  useEffect(loadPosts, [loadPosts]);
  useRetryWhenConnected(channelId, loadPosts);
  useNavigatorStyles(componentId, theme);
  useTopBarButtons(componentId, {
    left: useCloseButton('close-channel-peek'),
    right: {
      id: 'action-mark-as-read',
      text: intl.formatMessage({ id: 'mobile.channel.markAsRead' }),
      color: colors.textHighlighted,
      enabled: isUnread,
      onPress: () => void dispatch(markChannelViewedAndRead(channelId)),
    },
  });
  return (
    <View style={{ backgroundColor: colors.layoutBottom, flex: 1 }}>
      {isEmpty && failed ? (
        <FailedNetworkAction onRetry={loadPosts} theme={theme} />
      ) : isEmpty && hasMore ? (
        <Loading color={colors.textMuted} />
      ) : (
        <PostList
          postIds={visiblePostIds}
          renderReplies
          indicateNewMessages
          lastViewedAt={lastViewedAt}
          channelId={channelId}
          mayHaveOlderPosts={hasOlder}
          renderFooter={() => (hasOlder ? null : <ChannelIntro channelId={channelId} />)}
        />
      )}
    </View>
  );
}
