import { ScrollView, View } from 'react-native';
import { useSelector } from 'react-redux';
import { openTopicPage } from '@/board/open-pages';
import { General } from '@/client/constants/general';
import type { ChannelRecord } from '@/client/records';
import { TopicRow } from '@/companies/discovery/DiscoveryRow';
import { ShowAllButton } from '@/companies/discovery/ShowAllButton';
import { getCompanyBulletinChannelId, getSubscribedChannels } from '@/entities/channels/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { goToScreen } from '@/shell/navigation/navigation';
import { readingColumn } from '@/ui/layout/columns';

const MAX = General.COMPANY_LIST_MAX_TRESHOLD;

export const goToTopicScreen = ({ id, display_name }: ChannelRecord): void => openTopicPage(id, display_name);
const gotoCompanyListScreen = () => void goToScreen('TopicFullList', '');

/**
 * The topics that the user follows: all of them, in a page that scrolls, or the first few to stand in a list. The board
 * of the own company is none that others know.
 */
export function TopicDiscoveryList({ showFull = false }: { showFull?: boolean }) {
  const { layoutTop } = useSelector(getTheme).colors;
  const ids = Object.keys(useSelector(getSubscribedChannels));
  const companyBoardChannelId = useSelector(getCompanyBulletinChannelId);
  const isCut = !showFull && ids.length > MAX;
  const rows = (isCut ? ids.slice(0, MAX) : ids)
    .filter((id) => id !== companyBoardChannelId)
    .map((id) => <TopicRow key={id} id={id} onSelectTeam={goToTopicScreen} />);

  const room = { paddingBottom: 16, backgroundColor: layoutTop };
  if (showFull) {
    return (
      <ScrollView style={{ flex: 1, backgroundColor: layoutTop }} contentContainerStyle={[readingColumn, room]}>
        {rows}
      </ScrollView>
    );
  }
  return (
    <View style={room}>
      {rows}
      {isCut && <ShowAllButton testID="all-topics" onPress={gotoCompanyListScreen} />}
    </View>
  );
}
