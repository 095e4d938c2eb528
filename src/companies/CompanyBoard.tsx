import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { useChannelStats } from '@/board/useChannelStats';
import { lazily } from '@/common/lazily';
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

  if (!channelId) {
    return (
      <BackgroundContainer>
        <ChannelLoader height={360} channelIsLoading />
      </BackgroundContainer>
    );
  }
  return (
    <View style={{ flex: 1 }}>
      <NetworkIndicator />
      <InteractiveDialogController />
      <CompanyProfile teamId={teamId} rootComponentId={componentId} />
    </View>
  );
}
