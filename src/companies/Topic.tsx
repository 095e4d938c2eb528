import { useState } from 'react';
import { Animated, View } from 'react-native';
import { useSelector } from 'react-redux';
import { BulletinTimelineList } from '@/board/list/BulletinTimelineList';
import { useChannelStats } from '@/board/useChannelStats';
import { Client4 } from '@/client/client4';
import { Cover } from '@/companies/cover/Cover';
import { getCoverHeight } from '@/companies/cover/geometry';
import { getAllChannels, getTopic } from '@/entities/channels/selectors';
import type { StoreState } from '@/store/state';
import { BackgroundContainer } from '@/ui/forms/BackgroundContainer';
import { ChannelIcon } from '@/ui/images/ChannelIcon';
import { ChannelLoader } from '@/ui/placeholders/ChannelLoader';

export type TopicProps = {
  topicChannelId: string;
  /** As the opener knows it. */
  topicName?: string;
};

const ICON_SIZE = 64;

/** The page of a topic: what it is about, and its bulletins. */
export function Topic({ topicChannelId, topicName }: TopicProps) {
  const topic = useSelector((state: StoreState) => getTopic(state, topicChannelId));
  const picture = useSelector((state: StoreState) => getAllChannels(state)[topicChannelId]?.image);
  const [scroll] = useState(() => new Animated.Value(0));

  useChannelStats(topicChannelId);

  if (!topicChannelId) {
    return (
      <BackgroundContainer>
        <ChannelLoader height={360} channelIsLoading />
      </BackgroundContainer>
    );
  }
  return (
    <View style={{ flex: 1 }}>
      <Cover
        picture={Client4.getChannelImageUrl(topicChannelId, picture)}
        icon={<ChannelIcon channelId={topicChannelId} size={ICON_SIZE} containerStyle={{ marginRight: 0 }} />}
        name={topicName || topic?.display_name || ''}
        description={topic?.description}
        scroll={scroll}
      />
      <BulletinTimelineList
        channelId={topicChannelId}
        onScroll={(offset) => scroll.setValue(offset)}
        containerStyle={{ paddingTop: getCoverHeight() }}
        showUserProfile
      />
    </View>
  );
}
