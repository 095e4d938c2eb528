import { useSelector } from 'react-redux';
import { usePreventDoubleTap } from '@/common/timing';
import { getConfig } from '@/entities/general/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { useNotificationProps } from '@/settings/notifications/useNotificationProps';
import { useDarkMode } from '@/settings/profile/useDarkMode';
import { SettingsSection } from '@/settings/rows/SettingsSection';
import { SettingsSectionItem } from '@/settings/rows/SettingsSectionItem';
import { isJapanLocale } from '@/shell/device/locale';
import { goToScreen, showClosableModal } from '@/shell/navigation/navigation';

/** How the app looks, speaks and calls. */
export function AppSettingsSection() {
  const intl = useIntl();
  const darkMode = useDarkMode();
  const { notifyProps, isSaving, save } = useNotificationProps();
  // Who is told of mentions only has not switched it off.
  const isPushOn = notifyProps.push !== 'none';
  const setMobilePush = () => save({ push: isPushOn ? 'none' : 'all' });
  const hasPush = useSelector(getConfig).SendPushNotifications === 'true';
  const language = intl.formatMessage({ id: 'mobile.section.language' });
  const goToLanguageChange = usePreventDoubleTap(() => void goToScreen('ChangeLanguage', language));
  const display = intl.formatMessage({ id: 'user.settings.modal.display' });
  const goToDisplay = usePreventDoubleTap(() => void goToScreen('DisplaySettings', display));
  const settings = intl.formatMessage({ id: 'mobile.routes.settings' });
  const showSettings = usePreventDoubleTap(() => void showClosableModal('Settings', settings, intl));
  return (
    <SettingsSection headerId="mobile.profile.app.settings">
      <SettingsSectionItem
        label={intl.formatMessage({ id: 'mobile.section.dark.mode' })}
        icon="moon-regular"
        actionType="toggle"
        selected={darkMode.isDark}
        isSaving={darkMode.isSaving}
        action={darkMode.switchTheme}
      />
      {hasPush && (
        <SettingsSectionItem
          label={intl.formatMessage({ id: 'user.notification' })}
          icon="bell-notification-regular"
          actionType="toggle"
          selected={isPushOn}
          isSaving={isSaving}
          action={setMobilePush}
        />
      )}
      {!isJapanLocale() && (
        <SettingsSectionItem
          label={language}
          icon="web-globe-earth-regular"
          actionType="arrow"
          action={goToLanguageChange}
        />
      )}
      <SettingsSectionItem label={display} icon="eye-reveal-regular" actionType="arrow" action={goToDisplay} />
      <SettingsSectionItem label={settings} icon="settings-regular" actionType="arrow" action={showSettings} />
    </SettingsSection>
  );
}
