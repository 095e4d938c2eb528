import { useState } from 'react';
import { useSelector } from 'react-redux';
import { getConfig } from '@/entities/general/selectors';
import type { MessageId } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import type { DeviceNotificationPreferences } from '@/platform/notificationPreferences/types';
import { ChoiceDialog } from '@/settings/dialogs/ChoiceDialog';
import { SettingsDialog } from '@/settings/dialogs/SettingsDialog';
import { SettingsHint } from '@/settings/dialogs/SettingsHint';
import { DeviceNotificationRows } from '@/settings/notifications/DeviceNotificationRows';
import { hasOwnSounds } from '@/settings/notifications/device-preferences';
import { useNotificationProps } from '@/settings/notifications/useNotificationProps';
import { SettingsPage } from '@/settings/rows/SettingsPage';
import { SettingsSection } from '@/settings/rows/SettingsSection';
import { SettingsSectionItem } from '@/settings/rows/SettingsSectionItem';
import { PushNotifications } from '@/shell/device/push-notifications';

const LEVELS: Record<'all' | 'mention' | 'none', MessageId> = {
  all: 'user.settings.notifications.allActivity',
  mention: 'user.settings.notifications.onlyMentions',
  none: 'user.settings.notifications.never',
};
const levelOf = (push?: string) => (push === 'all' || push === 'none' ? push : 'mention');

const STATUSES: Record<'online' | 'away' | 'offline', MessageId> = {
  online: 'user.settings.push_notification.online',
  away: 'user.settings.push_notification.away',
  offline: 'user.settings.push_notification.offline',
};
const statusOf = (status?: string) => (status === 'away' || status === 'offline' ? status : 'online');

type MobileProps = { componentId: string; notificationPreferences: DeviceNotificationPreferences };

/** When notifications reach the phone, and how it tells of them. */
export function NotificationSettingsMobile({ componentId, notificationPreferences }: MobileProps) {
  const intl = useIntl();
  const isAllowed = useSelector(getConfig).SendPushNotifications === 'true';
  const { notifyProps, isSaving, save } = useNotificationProps();
  const [dialog, setDialog] = useState<'push' | 'push_status' | null>(null);

  const level = levelOf(notifyProps.push);
  const status = statusOf(notifyProps.push_status);
  const isOn = isAllowed && level !== 'none';
  const levelTitle = intl.formatMessage({ id: 'mobile.notification_settings_mobile.push_activity_android' });
  const statusTitle = intl.formatMessage({ id: 'mobile.notification_settings_mobile.push_status_android' });
  const onClose = () => setDialog(null);
  const choicesOf = (texts: Record<string, MessageId>) =>
    Object.entries(texts).map(([value, id]) => ({ value, label: intl.formatMessage({ id }) }));

  const sendTestNotification = () =>
    PushNotifications.localNotification({
      message: intl.formatMessage({ id: 'mobile.notification_settings_mobile.test_push' }),
      userInfo: { localNotification: true, localTest: true },
    });

  return (
    <SettingsPage componentId={componentId}>
      <SettingsSection>
        <SettingsSectionItem
          label={levelTitle}
          description={intl.formatMessage({
            id: isAllowed ? LEVELS[level] : 'user.settings.push_notification.disabled',
          })}
          isSaving={isSaving}
          action={() => setDialog('push')}
          separator
        />
        {isOn && (
          <>
            <SettingsSectionItem
              label={statusTitle}
              description={intl.formatMessage({ id: STATUSES[status] })}
              action={() => setDialog('push_status')}
              separator
            />
            {hasOwnSounds && <DeviceNotificationRows preferences={notificationPreferences} />}
            <SettingsSectionItem
              label={intl.formatMessage({ id: 'mobile.notification_settings_mobile.test' })}
              action={sendTestNotification}
              separator
            />
          </>
        )}
      </SettingsSection>
      {dialog === 'push' && isAllowed && (
        <ChoiceDialog
          name="pushSettings"
          title={levelTitle}
          choices={choicesOf(LEVELS)}
          value={level}
          onClose={onClose}
          onSave={(push) => push !== level && void save({ push })}
        />
      )}
      {dialog === 'push' && !isAllowed && (
        <SettingsDialog title={levelTitle} onClose={onClose}>
          <SettingsHint>{intl.formatMessage({ id: 'user.settings.push_notification.disabled_long' })}</SettingsHint>
        </SettingsDialog>
      )}
      {dialog === 'push_status' && (
        <ChoiceDialog
          name="pushStatusSettings"
          title={statusTitle}
          choices={choicesOf(STATUSES)}
          value={status}
          onClose={onClose}
          onSave={(push_status) => push_status !== status && void save({ push_status })}
        />
      )}
    </SettingsPage>
  );
}
