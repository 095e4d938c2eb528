import { useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useChannelStats } from '@/board/useChannelStats';
import { lazily } from '@/common/lazily';
import { getNavbarHeight } from '@/companies/cover/geometry';
import { InteractiveDialogController } from '@/composer/dialogs/InteractiveDialogController';
import { getCurrentCompanyTeamId } from '@/entities/base';
import { getCompanyBulletinChannelId } from '@/entities/channels/selectors';
import { NetworkIndicator } from '@/ui/connection/NetworkIndicator';
import { BackgroundContainer } from '@/ui/forms/BackgroundContainer';
import { ChannelLoader } from '@/ui/placeholders/ChannelLoader';

// A screen of its own too; what two screens share would be loaded at every start.
const CompanyProfile = lazily(async () => (await import('@/companies/CompanyProfile')).CompanyProfile);

export type CompanyBoardProps = {
  componentId: string;
  /** Openers name the board as they name a topic; it is always that of the user's own company. */
  topicChannelId?: string;
  topicName?: string;
};

/** The board that only the user's own company reads, on the page of that company. */
export function CompanyBoard({ componentId }: CompanyBoardProps) {
  const channelId = useSelector(getCompanyBulletinChannelId);
  const teamId = useSelector(getCurrentCompanyTeamId);
  useChannelStats(channelId);
  const [scroll] = useState(() => new Animated.Value(0));
  const [translateY] = useState(() => scroll.interpolate(belowBar));

  if (!channelId) {
    return (
      <BackgroundContainer>
        <ChannelLoader height={360} channelIsLoading />
      </BackgroundContainer>
    );
  }
  return (
    <View style={{ flex: 1 }}>
      <Animated.View style={[styles.notice, { transform: [{ translateY }] }]}>
        <NetworkIndicator />
      </Animated.View>
      <InteractiveDialogController />
      <CompanyProfile teamId={teamId} rootComponentId={componentId} scroll={scroll} />
    </View>
  );
}

/** The page brings its own top bar. As long as that is a whole cover, its name has to stay free. */
const NAME = 48;
const belowBar = { inputRange: [0, NAME], outputRange: [NAME, 0], extrapolate: 'clamp' as const };

const styles = StyleSheet.create({
  notice: { position: 'absolute', top: getNavbarHeight(), left: 0, right: 0, zIndex: 2, pointerEvents: 'none' },
});
