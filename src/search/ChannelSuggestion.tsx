import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { useBoardChannel, useLaunchEnd, useTeamAndChannels } from '@/board/home/useBoardStart';
import { getCurrentChannelId } from '@/entities/base';
import { Search } from '@/search/Search';
import { NetworkIndicator } from '@/ui/connection/NetworkIndicator';
import { BackgroundContainer } from '@/ui/forms/BackgroundContainer';

/** The search as a first screen, which selects a team and brings its channels. */
export function ChannelSuggestion({ componentId, skipMetrics }: { componentId: string; skipMetrics?: boolean }) {
  useTeamAndChannels();
  useBoardChannel(useSelector(getCurrentChannelId));
  useLaunchEnd({ skipMetrics, disableTermsModal: true });

  return (
    <BackgroundContainer>
      <NetworkIndicator />
      <View style={{ flex: 1, marginTop: 16 }}>
        <Search componentId={componentId} />
      </View>
    </BackgroundContainer>
  );
}
