import { type ReactElement, type Ref, useImperativeHandle, useMemo, useRef } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { FeedSortPicker } from '@/board/home/FeedSortPicker';
import { HomeBanner } from '@/board/home/HomeBanner';
import { getUnsentBulletinIds } from '@/board/home/unsent';
import { useFeedLoading } from '@/board/home/useFeedLoading';
import { BulletinPostList, type BulletinPostListHandle } from '@/board/list/BulletinPostList';
import { SurveyCard } from '@/board/survey/SurveyCard';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { usePreventDoubleTap } from '@/common/timing';
import { selectHomeChannel } from '@/entities/channels/changes';
import { getPostIdsInChannel } from '@/entities/posts/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { getCurrentChannelId } from '@/entities/users/base';
import { useIntl } from '@/i18n/IntlProvider';
import { dismiss } from '@/platform/keyboard';
import { AnnouncementBanner } from '@/posts/banner/AnnouncementBanner';
import { LoadMorePosts } from '@/posts/list/LoadMorePosts';
import { RetryBarIndicator } from '@/posts/list/RetryBarIndicator';
import { goToScreenWithSlideUpAnimation } from '@/shell/navigation/navigation';
import { getListState } from '@/shell/views/selectors';
import type { StoreState } from '@/store/state';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { ChannelLoader } from '@/ui/placeholders/ChannelLoader';
import { EmptyStatePlaceholder } from '@/ui/placeholders/EmptyStatePlaceholder';
import { FailedNetworkAction } from '@/ui/placeholders/FailedNetworkAction';
import { GlobalStyles, globalStylesWithTheme } from '@/ui/styles/global-styles';
import { Touchable } from '@/ui/touch/Touchable';

export type HomeFeedHandle = { scrollToBottom(): void };

export type HomeFeedProps = {
  /** In place of the home feed that the user has chosen. */
  channelId?: string;
  /** Without the button, and without what stands above the posts. */
  hideFloatingButton?: boolean;
  showUserProfile?: boolean;
  renderHeader?: () => ReactElement | null;
  stickyHeaderIndices?: number[];
  onScroll?: (offset: number) => void;
  ref?: Ref<HomeFeedHandle>;
};

const BUTTON_ROOM = 112;

const goToThread = () => dismiss();

/** One feed of bulletins: the home feed, or the board that is given. */
export function HomeFeed({
  channelId: givenId,
  hideFloatingButton = false,
  showUserProfile = false,
  renderHeader,
  stickyHeaderIndices,
  onScroll,
  ref,
}: HomeFeedProps) {
  const dispatch = useDispatch<Dispatch>();
  const theme = useSelector(getTheme);
  const homeChannelId = useSelector((state: StoreState) => state.views.channel.homeChannelId);
  const channelId = givenId ?? homeChannelId;
  const { failed, refreshing, hasMore } = useSelector((state: StoreState) => getListState(state, channelId));
  const loadedIds = useSelector((state: StoreState) => getPostIdsInChannel(state, channelId));
  const unsentIds = useSelector((state: StoreState) => getUnsentBulletinIds(state, channelId));
  const postIds = useMemo(
    () => (unsentIds.length ? [...unsentIds, ...(loadedIds ?? [])] : loadedIds),
    [loadedIds, unsentIds],
  );
  const { loadPosts, loadMorePostsBottom, handleRefresh } = useFeedLoading(channelId);

  const list = useRef<BulletinPostListHandle>(null);
  useImperativeHandle(ref, () => ({ scrollToBottom: () => list.current?.scrollToBottom() }));

  const renderFooter = () => (
    // The last card's own buttons stay clear of the round one.
    <View style={{ paddingBottom: hideFloatingButton ? 0 : BUTTON_ROOM }}>
      {channelId && hasMore ? <LoadMorePosts channelId={channelId} loadMore={loadMorePostsBottom} /> : null}
    </View>
  );

  const renderWidgets = () => {
    if (hideFloatingButton) return null;
    return (
      <View style={{ backgroundColor: theme.colors.layoutBottom }}>
        <HomeBanner />
        <SurveyCard theme={theme} />
        <FeedSortPicker onChange={(id) => void dispatch(selectHomeChannel(id))} />
      </View>
    );
  };

  const hasPosts = Boolean(postIds?.length);
  return (
    <View style={{ flex: 1, backgroundColor: theme.colors.layoutBottom }}>
      {!hasPosts && failed ? (
        <FailedNetworkAction onRetry={loadPosts} theme={theme} />
      ) : (
        <BulletinPostList
          ref={list}
          postIds={postIds}
          channelId={channelId}
          extraData={hasPosts}
          onLoadMoreUp={loadMorePostsBottom}
          onPostPress={goToThread}
          onRefresh={handleRefresh}
          onScroll={onScroll}
          refreshing={refreshing}
          renderHeader={renderHeader ?? renderWidgets}
          renderFooter={renderFooter}
          renderEmpty={loadedIds ? renderNothing : renderLoader}
          scrollViewNativeID={channelId}
          showUserProfile={showUserProfile}
          stickyHeaderIndices={stickyHeaderIndices}
        />
      )}
      <AnnouncementBanner />
      <RetryBarIndicator channelId={channelId} />
      {!hideFloatingButton && <CreatePostButton channelId={givenId} />}
    </View>
  );
}

const renderLoader = () => <ChannelLoader height={400} channelIsLoading />;
const renderNothing = () => <EmptyStatePlaceholder />;

function CreatePostButton({ channelId }: { channelId?: string }) {
  const intl = useIntl();
  const { floatingButton, floatingButtonIcon } = globalStylesWithTheme(useSelector(getTheme));
  const currentChannelId = useSelector(getCurrentChannelId);
  const title = intl.formatMessage({ id: 'mobile.routes.create.post', defaultMessage: 'Create post' });
  const addBulletin = usePreventDoubleTap(() => {
    requestAnimationFrame(() => {
      goToScreenWithSlideUpAnimation('BulletinAdd', title, {
        selectedSegment: General.SEGMENTS.PUBLIC_BOARD,
        channelId: channelId ?? currentChannelId,
      });
    });
  });
  return (
    <Touchable
      testID="create-bulletin"
      accessibilityLabel={title}
      onPress={addBulletin}
      style={[GlobalStyles.floatingButtonContainer, floatingButton]}
    >
      <AmbrellIcon name="pen-compose-regular" size={floatingButtonIcon.fontSize} color={floatingButtonIcon.color} />
    </Touchable>
  );
}
