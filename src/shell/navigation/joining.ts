import { getStore } from '@/common/store-holder';
import { getTheme } from '@/entities/preferences/selectors';
import { createIntl } from '@/i18n/IntlProvider';
import { getImageSource } from '@/platform/icons';
import type { Options } from '@/platform/navigation/types';
import { getCurrentLocale } from '@/shell/device/locale';
import { resetToTeams } from '@/shell/navigation/navigation';

/** Opens a step that nobody gets past without finishing it. The only other way is out. */
export async function openJoiningStep(name: 'Signup' | 'EmploymentInfoQuestionnare'): Promise<void> {
  const state = getStore().getState();
  const color = getTheme(state).colors.textDisabled;
  const text = createIntl(getCurrentLocale(state)).formatMessage({ id: 'sidebar_right_menu.logout' });
  const icon = await getImageSource('ambrell', 'log-out-regular', 24, color);
  const options: Options = { topBar: { rightButtons: [{ id: 'logout', text, icon, color, showAsAction: 'always' }] } };
  if (name === 'Signup') await resetToTeams(name, '', {}, options);
  else await resetToTeams(name, '', { resetNavigation: true }, options);
}
