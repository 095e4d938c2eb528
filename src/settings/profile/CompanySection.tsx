import { useSelector } from 'react-redux';
import { General } from '@/client/constants/general';
import { usePreventDoubleTap } from '@/common/timing';
import { getCurrentCompanyTeamId, getTeam } from '@/entities/base';
import { SettingsSection } from '@/settings/rows/SettingsSection';
import { SettingsSectionItem } from '@/settings/rows/SettingsSectionItem';
import { goToScreen } from '@/shell/navigation/navigation';
import type { StoreState } from '@/store/state';
import { TeamIcon } from '@/ui/images/TeamIcon';

const ICON = { width: 32, height: 32, backgroundColor: 'transparent' };

/** The user's company; another one is entered by another address. */
export function CompanySection() {
  const team = useSelector((state: StoreState) => getTeam(state, getCurrentCompanyTeamId(state)));
  const goToCompanyChange = usePreventDoubleTap(
    () => void goToScreen('VerifyEmailSubmit', '', { type: General.VERIFY_EMAIL_COMPANY }),
  );
  if (!team?.display_name) return null;
  return (
    <SettingsSection headerId="mobile.user_info.company">
      <SettingsSectionItem
        label={team.display_name}
        image={<TeamIcon teamId={team.id} lastIconUpdate={team.last_team_icon_update} styleContainer={ICON} />}
        actionType="arrow"
        action={goToCompanyChange}
      />
    </SettingsSection>
  );
}
