import type { UserRecord } from '@/client/records';
import { usePreventDoubleTap } from '@/common/timing';
import { hasEmploymentInfo } from '@/entities/users/helpers';
import { goToScreen } from '@/shell/navigation/navigation';

type Company = { id: string; displayName: string };

/** Where the top bars lead: to the user's own profile, and to that of their company. */
export function useProfileNavigation(currentUser: UserRecord | undefined, company?: Company) {
  const goToMyProfile = usePreventDoubleTap(() => void goToScreen('EditProfile', ''));

  const goToCompanyProfile = usePreventDoubleTap(() => {
    if (!company?.id) return;
    if (!hasEmploymentInfo(currentUser)) {
      void goToScreen('EmploymentInfoQuestionnare', '');
      return;
    }
    const passProps = { currentUser, teamId: company.id, displayName: company.displayName };
    void goToScreen('CompanyProfile', '', passProps, { topBar: { visible: false } });
  });

  return { goToMyProfile, goToCompanyProfile };
}
