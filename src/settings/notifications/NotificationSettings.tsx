import { useSelector } from 'react-redux';
import { isMinimumServerVersion } from '@/common/versions';
import { getConfig, getServerVersion } from '@/entities/general/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { NotificationPreferencesBridge } from '@/settings/notifications/device-preferences';
import { useNotificationProps } from '@/settings/notifications/useNotificationProps';
import { SavingMark } from '@/settings/rows/SavingMark';
import { SettingsListRow } from '@/settings/rows/SettingsListRow';
import { SettingsPage } from '@/settings/rows/SettingsPage';
import { goToScreen } from '@/shell/navigation/navigation';
import type { StoreState } from '@/store/state';

const hasAutoResponder = (state: StoreState): boolean =>
  isMinimumServerVersion(getServerVersion(state), 4, 9) &&
  getConfig(state).ExperimentalEnableAutomaticReplies === 'true';

/** Leads to all that decides when the user is notified, and saves what two of the screens hand back. */
export function NotificationSettings({ componentId }: { componentId: string }) {
  const intl = useIntl();
  const enableAutoResponder = useSelector(hasAutoResponder);
  const mentions = useNotificationProps();
  const autoResponder = useNotificationProps();

  const goToMentions = () => {
    const title = intl.formatMessage({ id: 'mobile.notification_settings.mentions_replies' });
    void goToScreen('NotificationSettingsMentions', title, { onBack: mentions.save, onTheirWay: mentions.onTheirWay });
  };
  const goToMobile = async () => {
    const notificationPreferences = await NotificationPreferencesBridge.getPreferences();
    const title = intl.formatMessage({ id: 'mobile.notification_settings.mobile_title' });
    void goToScreen('NotificationSettingsMobile', title, { notificationPreferences });
  };
  const goToEmail = () => {
    const title = intl.formatMessage({ id: 'mobile.notification_settings.email_title' });
    void goToScreen('NotificationSettingsEmail', title);
  };
  const goToAutoResponder = () => {
    const title = intl.formatMessage({ id: 'mobile.notification_settings.auto_responder_short' });
    void goToScreen('NotificationSettingsAutoResponder', title, { onBack: autoResponder.save });
  };

  return (
    <SettingsPage componentId={componentId}>
      <SettingsListRow
        i18nId="mobile.notification_settings.mentions_replies"
        icon={{ type: 'ion', name: 'md-at' }}
        showArrow
        rightComponent={<SavingMark isSaving={mentions.isSaving} />}
        onPress={goToMentions}
      />
      <SettingsListRow
        i18nId="mobile.notification_settings.mobile"
        icon={{ type: 'ion', name: 'md-phone-portrait' }}
        showArrow
        onPress={goToMobile}
      />
      <SettingsListRow
        i18nId="mobile.notification_settings.email"
        icon={{ type: 'ion', name: 'ios-mail' }}
        showArrow
        separator={enableAutoResponder}
        onPress={goToEmail}
      />
      {enableAutoResponder && (
        <SettingsListRow
          i18nId="mobile.notification_settings.ooo_auto_responder"
          icon={{ type: 'material', name: 'beach-access' }}
          showArrow
          separator={false}
          rightComponent={<SavingMark isSaving={autoResponder.isSaving} />}
          onPress={goToAutoResponder}
        />
      )}
    </SettingsPage>
  );
}
