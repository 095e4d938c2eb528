import { useState } from 'react';
import { useSelector } from 'react-redux';
import { useIntl } from '@/i18n/IntlProvider';
import { getAllowedThemes } from '@/settings/display/allowed-themes';
import { ClockDialog } from '@/settings/display/ClockDisplaySettings';
import { useClockDisplay } from '@/settings/display/useClockDisplay';
import { SavingMark } from '@/settings/rows/SavingMark';
import { SettingsListRow } from '@/settings/rows/SettingsListRow';
import { SettingsPage } from '@/settings/rows/SettingsPage';
import { isTimezoneEnabled } from '@/shell/device/time-zone';
import { goToScreen } from '@/shell/navigation/navigation';
import type { StoreState } from '@/store/state';
import { isThemeSwitchingEnabled } from '@/ui/theme/theme';

/** Leads to what decides how the app looks and how it tells the time. */
export function DisplaySettings({ componentId }: { componentId: string }) {
  const intl = useIntl();
  const enableTheme = useSelector(
    (state: StoreState) => isThemeSwitchingEnabled(state) && getAllowedThemes(state).length > 1,
  );
  const enableTimezone = useSelector(isTimezoneEnabled);
  const clock = useClockDisplay();
  const [showClockDisplaySettings, setShowClockDisplaySettings] = useState(false);

  return (
    <SettingsPage componentId={componentId}>
      {enableTheme && (
        <SettingsListRow
          i18nId="mobile.display_settings.theme"
          icon={{ type: 'ion', name: 'ios-color-palette' }}
          onPress={() => {
            void goToScreen('ThemeSettings', intl.formatMessage({ id: 'mobile.display_settings.theme' }));
          }}
        />
      )}
      <SettingsListRow
        i18nId="mobile.advanced_settings.clockDisplay"
        icon={{ type: 'ion', name: 'ios-time' }}
        separator={enableTimezone}
        rightComponent={<SavingMark isSaving={clock.isSaving} />}
        onPress={() => setShowClockDisplaySettings(true)}
      />
      {enableTimezone && (
        <SettingsListRow
          i18nId="mobile.advanced_settings.timezone"
          icon={{ type: 'ion', name: 'ios-globe' }}
          separator={false}
          onPress={() => {
            void goToScreen('TimezoneSettings', intl.formatMessage({ id: 'mobile.advanced_settings.timezone' }));
          }}
        />
      )}
      {showClockDisplaySettings && (
        <ClockDialog
          value={clock.militaryTime}
          onClose={() => setShowClockDisplaySettings(false)}
          onSave={clock.saveClockDisplayPreference}
        />
      )}
    </SettingsPage>
  );
}
