import { TopicDiscoveryList } from '@/companies/discovery/TopicDiscoveryList';
import { BackgroundContainer } from '@/ui/forms/BackgroundContainer';

/** Every topic that the user follows. */
export function TopicFullList() {
  return (
    <BackgroundContainer>
      <TopicDiscoveryList showFull />
    </BackgroundContainer>
  );
}
