import { useSelector } from 'react-redux';
import { General } from '@/client/constants/general';
import type { UserRecord } from '@/client/records';
import { usePreventDoubleTap } from '@/common/timing';
import { getTheme } from '@/entities/preferences/selectors';
import { isUserEmailsCompleted, isUserRegisteredByPrivateEmail } from '@/entities/users/helpers';
import { useIntl } from '@/i18n/IntlProvider';
import { SettingsSection } from '@/settings/rows/SettingsSection';
import { SettingsSectionItem } from '@/settings/rows/SettingsSectionItem';
import { goToScreen } from '@/shell/navigation/navigation';

/** The way in: address and password; and the way in for others. */
export function AccountSection({ currentUser }: { currentUser: UserRecord }) {
  const intl = useIntl();
  const { stateNegative } = useSelector(getTheme).colors;
  const hasPrivateEmail = isUserEmailsCompleted(currentUser) || isUserRegisteredByPrivateEmail(currentUser);
  const warning = { name: 'alert-circle-regular', color: stateNegative };

  const goToVerifyAccountScreen = usePreventDoubleTap(
    () => void goToScreen('VerifyEmailSubmit', '', { type: General.VERIFY_EMAIL_PRIVATE }),
  );
  const showChangePasswordModal = usePreventDoubleTap(
    () => void goToScreen('ChangePassword', intl.formatMessage({ id: 'user.settings.change.password' })),
  );
  const goToReferralScreen = usePreventDoubleTap(() => void goToScreen('Referral', ''));

  return (
    <SettingsSection headerId="mobile.profile.account">
      <SettingsSectionItem
        label={currentUser.email}
        icon="email-regular"
        additionalIcon={hasPrivateEmail ? undefined : warning}
        actionType="arrow"
        action={goToVerifyAccountScreen}
        testID="own-email"
      />
      <SettingsSectionItem
        label={intl.formatMessage({ id: 'login.password' })}
        icon="lock-regular"
        actionType="arrow"
        action={showChangePasswordModal}
      />
      <SettingsSectionItem
        label={intl.formatMessage({ id: 'mobile.profile.referral' })}
        icon="user-add-regular"
        actionType="arrow"
        action={goToReferralScreen}
      />
    </SettingsSection>
  );
}
