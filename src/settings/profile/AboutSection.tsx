import { useSelector } from 'react-redux';
import { usePreventDoubleTap } from '@/common/timing';
import { AppConfig } from '@/config';
import { getConfig } from '@/entities/general/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import type { MessageId } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { SettingsSection } from '@/settings/rows/SettingsSection';
import { SettingsSectionItem } from '@/settings/rows/SettingsSectionItem';
import { getClientUpgradeConfig } from '@/shell/device/client-upgrade';
import { openOutside } from '@/shell/links/web-page';
import { goToScreen } from '@/shell/navigation/navigation';
import { FormattedText } from '@/ui/FormattedText';
import { Typography } from '@/ui/styles/global-styles';

const LEGAL_PAGES: { id: MessageId; url: string }[] = [
  { id: 'mobile.tos_link', url: AppConfig.TermConditionLink },
  { id: 'mobile.privacy_link', url: AppConfig.PrivacyPolicyLink },
];
const PAGES = LEGAL_PAGES.filter(({ url }) => url);

/** The legal pages, and how old the app is. */
export function AboutSection() {
  const intl = useIntl();
  const { textDisabled, statePositive, stateNegative } = useSelector(getTheme).colors;
  const hasPush = useSelector(getConfig).SendPushNotifications === 'true';
  const { currentVersion, latestVersion, pendingPackage } = useSelector(getClientUpgradeConfig);
  const isOutdated = pendingPackage !== null || Boolean(latestVersion && latestVersion !== currentVersion);

  const openPage = usePreventDoubleTap((titleId: MessageId, url: string) => {
    if (openOutside(url)) return;
    void goToScreen('Webview', intl.formatMessage({ id: titleId }), { url, disableTopbarButtons: true });
  });
  const goToClientUpgrade = usePreventDoubleTap(
    () =>
      void goToScreen('ClientUpgrade', intl.formatMessage({ id: 'mobile.client_upgrade' }), {
        userCheckedForUpgrade: true,
      }),
  );

  if (!hasPush) {
    return (
      <SettingsSection headerId="mobile.about.zarn">
        <FormattedText
          id="user.settings.push_notification.disabled_long"
          style={{ ...Typography.Mini, color: textDisabled, padding: 16 }}
        />
      </SettingsSection>
    );
  }
  return (
    <SettingsSection headerId="mobile.about.zarn">
      {PAGES.map(({ id, url }) => (
        <SettingsSectionItem
          key={id}
          label={intl.formatMessage({ id })}
          actionType="arrow"
          action={() => openPage(id, url)}
        />
      ))}
      <SettingsSectionItem
        label={
          <>
            {`${intl.formatMessage({ id: 'mobile.version' })} : `}
            <Text style={{ color: textDisabled }}>{currentVersion}</Text>
          </>
        }
        additionalIcon={
          isOutdated
            ? { name: 'alert-circle-regular', color: stateNegative }
            : { name: 'check-circle-filled', color: statePositive }
        }
        actionType="arrow"
        action={goToClientUpgrade}
      />
    </SettingsSection>
  );
}
