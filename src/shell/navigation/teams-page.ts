import { getStore } from '@/common/store-holder';
import { getCurrentUrl } from '@/entities/general/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { createIntl } from '@/i18n/IntlProvider';
import type { Button } from '@/platform/navigation/types';
import { getCurrentLocale } from '@/shell/device/locale';
import { removeProtocol } from '@/shell/links/match-deep-link';
import { resetToTeams } from '@/shell/navigation/navigation';

/** For people whose teams cannot be loaded, or who have none: nothing else can be shown to them. */
export async function navigateToTeamsPage(name: 'SelectTeam' | 'ErrorTeamsList'): Promise<void> {
  const state = getStore().getState();
  const theme = getTheme(state);
  const intl = createIntl(getCurrentLocale(state));
  const logout: Button = {
    id: 'logout',
    text: intl.formatMessage({ id: 'sidebar_right_menu.logout' }),
    color: theme.colors.textMuted,
    showAsAction: 'always',
  };
  const options = { topBar: { rightButtons: [logout] } };
  if (name === 'ErrorTeamsList') return resetToTeams(name, '', { theme }, options);
  const title = intl.formatMessage({ id: 'mobile.routes.selectTeam' });
  const currentUrl = removeProtocol(getCurrentUrl(state));
  return resetToTeams(name, title, { currentUrl, userWithoutTeams: true }, options);
}
