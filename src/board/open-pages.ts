import { goToScreen } from '@/shell/navigation/navigation';

/** These pages draw their own top bar. */
const OWN_TOP_BAR = { topBar: { visible: false } };

/** Ids that other people have written would otherwise lead to any place of the server. */
const SERVER_ID = /^[a-z0-9]{26}$/;

/** Opens the page of a company. `displayName` shows until the company is known. */
export function openCompanyPage(teamId: string, displayName: string): void {
  if (SERVER_ID.test(teamId)) void goToScreen('CompanyProfile', '', { teamId, displayName }, OWN_TOP_BAR);
}

/** Opens the page of a topic, or of the board that only the user's own company reads. */
export function openTopicPage(topicChannelId: string, topicName: string, isOwnCompany = false): void {
  void goToScreen(isOwnCompany ? 'CompanyBoard' : 'Topic', '', { topicChannelId, topicName }, OWN_TOP_BAR);
}
