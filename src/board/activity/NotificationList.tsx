import { useCallback, useEffect, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { getNotifications, readNotification } from '@/board/activity/actions';
import { NotificationItem } from '@/board/activity/NotificationItem';
import { openThread } from '@/board/open-thread';
import { NotificationTypes } from '@/client/action-types/posts';
import type { Dispatch } from '@/client/actions/types';
import type { ActivityNotification } from '@/client/records';
import { createIdsSelector } from '@/common/selectors';
import { getCurrentUserId } from '@/entities/base';
import { getTheme } from '@/entities/preferences/selectors';
import { useIsCovered } from '@/platform/navigation';
import { setNotificationBadge } from '@/shell/navigation/navigation';
import type { StoreState } from '@/store/state';
import { readingColumn } from '@/ui/layout/columns';
import { List } from '@/ui/lists/List';
import { EmptyStatePlaceholder, PLACEHOLDER_TYPE } from '@/ui/placeholders/EmptyStatePlaceholder';
import { FailedNetworkAction } from '@/ui/placeholders/FailedNetworkAction';
import { Loading } from '@/ui/placeholders/Loading';
import { useNavigatorStyles } from '@/ui/theme/theme';

const getNotificationIds = createIdsSelector(
  [(state: StoreState) => state.entities.notifications.notifications],
  Object.keys,
);

/** What others did with the user's posts. It is the root of the last tab. */
export function NotificationList({ componentId }: { componentId: string }) {
  const dispatch = useDispatch<Dispatch>();
  const theme = useSelector(getTheme);
  const ids = useSelector(getNotificationIds);
  const { status, refresh } = useNotifications();
  useNavigatorStyles(componentId, theme);
  useSeenBadge();

  const handlePress = useCallback(
    ({ id, is_read, root_post_id, post_id, channel_id }: ActivityNotification) => {
      if (!is_read) void dispatch(readNotification(id));
      dispatch(openThread(root_post_id || post_id, channel_id, post_id));
    },
    [dispatch],
  );

  const placeholders = {
    loading: <Loading color={theme.colors.textHighlighted} />,
    failed: <FailedNetworkAction onRetry={refresh} theme={theme} />,
    ready: <EmptyStatePlaceholder type={PLACEHOLDER_TYPE.ACTIVITY} />,
  };
  return (
    <List
      testID="activity"
      data={ids}
      keyExtractor={(id) => id}
      renderItem={({ item }) => <NotificationItem id={item} onPress={handlePress} />}
      ListEmptyComponent={placeholders[status]}
      refreshing={status === 'loading'}
      onRefresh={refresh}
      refreshColor={theme.colors.textHighlighted}
      showsVerticalScrollIndicator={false}
      style={{ backgroundColor: theme.colors.layoutBottom }}
      contentContainerStyle={[readingColumn, { flexGrow: 1 }]}
    />
  );
}

/** Loads the list when the tab is made, and whenever it is pulled. */
function useNotifications() {
  const dispatch = useDispatch<Dispatch>();
  const userId = useSelector(getCurrentUserId);
  const [status, setStatus] = useState<'loading' | 'failed' | 'ready'>('ready');
  const refresh = useCallback(async () => {
    setStatus('loading');
    const { error } = await dispatch(getNotifications());
    setStatus(error ? 'failed' : 'ready');
  }, [dispatch]);
  useEffect(() => {
    if (userId) void refresh();
  }, [userId, refresh]);
  return { status, refresh };
}

/** Whoever looks at the list has seen what the dot on its tab stands for. */
function useSeenBadge(): void {
  const dispatch = useDispatch<Dispatch>();
  const isCovered = useIsCovered();
  const notifications = useSelector((state: StoreState) => state.entities.notifications.notifications);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each change of the list may have brought the dot back
  useEffect(() => {
    if (isCovered) return;
    setNotificationBadge(false);
    const newest = Math.max(0, ...Object.values(notifications).map(({ create_at }) => create_at));
    dispatch({ type: NotificationTypes.SEEN_NOTIFICATIONS, data: newest });
  }, [isCovered, notifications]);
}
