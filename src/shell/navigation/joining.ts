import { getStore } from '@/common/store-holder';
import { getTheme } from '@/entities/preferences/selectors';
import { getImageSource } from '@/platform/icons';
import type { Options } from '@/platform/navigation/types';
import { resetToTeams } from '@/shell/navigation/navigation';

/** Opens a step that nobody gets past without finishing it. The only other way is out. */
export async function openJoiningStep(name: 'Signup' | 'EmploymentInfoQuestionnare'): Promise<void> {
  const color = getTheme(getStore().getState()).colors.textDisabled;
  const icon = await getImageSource('ambrell', 'log-out-regular', 24, color);
  const options: Options = { topBar: { rightButtons: [{ id: 'logout', icon, color, showAsAction: 'always' }] } };
  if (name === 'Signup') await resetToTeams(name, '', {}, options);
  else await resetToTeams(name, '', { resetNavigation: true }, options);
}
