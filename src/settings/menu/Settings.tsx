import { AppConfig } from '@/config';
import type { MessageId } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { useScreen } from '@/platform/navigation';
import { SettingsListRow } from '@/settings/rows/SettingsListRow';
import { SettingsPage } from '@/settings/rows/SettingsPage';
import { dismissModal, goToScreen } from '@/shell/navigation/navigation';

const hasUpgradeRow = AppConfig.EnableMobileClientUpgrade && AppConfig.EnableMobileClientUpgradeUserSetting;

/** Leads to the settings that the profile does not have. */
export function Settings({ componentId }: { componentId: string }) {
  const intl = useIntl();
  useScreen({ navigationButtonPressed: ({ buttonId }) => buttonId === 'close-settings' && void dismissModal() });

  const titled = (id: MessageId) => intl.formatMessage({ id });
  return (
    <SettingsPage componentId={componentId}>
      <SettingsListRow
        i18nId="user.settings.modal.notifications"
        icon={{ type: 'ion', name: 'ios-notifications' }}
        showArrow
        onPress={() => void goToScreen('NotificationSettings', titled('user.settings.modal.notifications'))}
      />
      <SettingsListRow
        i18nId="mobile.advanced_settings.title"
        icon={{ type: 'ion', name: 'ios-hammer' }}
        showArrow
        onPress={() => void goToScreen('AdvancedSettings', titled('mobile.advanced_settings.title'))}
      />
      {hasUpgradeRow && (
        <SettingsListRow
          i18nId="mobile.settings.modal.check_for_upgrade"
          icon={{ type: 'material', name: 'update' }}
          showArrow
          onPress={() =>
            void goToScreen('ClientUpgrade', titled('mobile.client_upgrade'), { userCheckedForUpgrade: true })
          }
        />
      )}
    </SettingsPage>
  );
}
