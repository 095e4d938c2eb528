import type { ReactElement, Ref } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { FeedSortPicker } from '@/board/home/FeedSortPicker';
import { HomeBanner } from '@/board/home/HomeBanner';
import { useQuietEntrance } from '@/board/home/useQuietEntrance';
import type { BulletinPostListHandle } from '@/board/list/BulletinPostList';
import { BulletinTimelineList } from '@/board/list/BulletinTimelineList';
import { SurveyCard } from '@/board/survey/SurveyCard';
import { useSurvey } from '@/board/survey/useSurvey';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { usePreventDoubleTap } from '@/common/timing';
import { getCurrentChannelId } from '@/entities/base';
import { selectHomeChannel } from '@/entities/channels/changes';
import { getPostIdsInChannel } from '@/entities/posts/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { AnnouncementBanner } from '@/posts/banner/AnnouncementBanner';
import { RetryBarIndicator } from '@/posts/list/RetryBarIndicator';
import { goToScreenWithSlideUpAnimation } from '@/shell/navigation/navigation';
import type { StoreState } from '@/store/state';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { GlobalStyles, globalStylesWithTheme } from '@/ui/styles/global-styles';
import { Touchable } from '@/ui/touch/Touchable';

export type HomeFeedProps = {
  /** In place of the home feed that the user has chosen. */
  channelId?: string;
  /** Without the button, and without what stands above the posts. */
  hideFloatingButton?: boolean;
  showUserProfile?: boolean;
  renderHeader?: () => ReactElement | null;
  stickyHeaderIndices?: number[];
  onScroll?: (offset: number) => void;
  ref?: Ref<BulletinPostListHandle>;
};

const BUTTON_ROOM = 112;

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
  const hasPosts = useSelector((state: StoreState) => Boolean(getPostIdsInChannel(state, channelId)?.length));
  const survey = useSurvey(!hideFloatingButton);
  const surveyEntrance = useQuietEntrance(survey.isOpen, hasPosts);

  const handleScroll = (offset: number) => {
    surveyEntrance.onScroll(offset);
    onScroll?.(offset);
  };
  const renderWidgets = () => {
    if (hideFloatingButton) return null;
    return (
      <View onLayout={surveyEntrance.onLayout} style={{ backgroundColor: theme.colors.layoutBottom }}>
        <HomeBanner />
        {surveyEntrance.isIn && <SurveyCard form={survey} theme={theme} />}
        <FeedSortPicker onChange={(id) => void dispatch(selectHomeChannel(id))} />
      </View>
    );
  };

  return (
    <View style={{ flex: 1, backgroundColor: theme.colors.layoutBottom }}>
      <AnnouncementBanner />
      {/* Before the feed, since the Tab key finds no end of that. */}
      {!hideFloatingButton && <CreatePostButton channelId={givenId} />}
      <BulletinTimelineList
        ref={ref}
        channelId={channelId}
        // The list tells of its scrolling more often while somebody listens.
        onScroll={surveyEntrance.isWaiting ? handleScroll : onScroll}
        renderHeader={renderHeader ?? renderWidgets}
        showUserProfile={showUserProfile}
        stickyHeaderIndices={stickyHeaderIndices}
        // The last card's own buttons stay clear of the round one.
        containerStyle={{ paddingBottom: hideFloatingButton ? 0 : BUTTON_ROOM }}
      />
      <RetryBarIndicator channelId={channelId} />
    </View>
  );
}

function CreatePostButton({ channelId }: { channelId?: string }) {
  const intl = useIntl();
  const { floatingButton, floatingButtonIcon } = globalStylesWithTheme(useSelector(getTheme));
  const currentChannelId = useSelector(getCurrentChannelId);
  const title = intl.formatMessage({ id: 'mobile.routes.create.post' });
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
      style={[GlobalStyles.floatingButtonContainer, floatingButton, { zIndex: 1 }]}
    >
      <AmbrellIcon name="pen-compose-regular" size={floatingButtonIcon.fontSize} color={floatingButtonIcon.color} />
    </Touchable>
  );
}
