import { useEffect, useState } from 'react';
import { DeviceTypes } from '@/client/constants/device';
import { EventEmitter } from '@/common/events';
import { useIntl } from '@/i18n/IntlProvider';
import { plainStore } from '@/platform/storage';
import { SettingsPage } from '@/settings/rows/SettingsPage';
import { SettingsSection } from '@/settings/rows/SettingsSection';
import { SettingsSectionItem } from '@/settings/rows/SettingsSectionItem';

const KEY = DeviceTypes.PERMANENT_SIDEBAR_SETTINGS;

/** Whether a tablet keeps the list of channels open. The choice stays on the device. */
export function SidebarSettings({ componentId }: { componentId: string }) {
  const intl = useIntl();
  const [enabled, setEnabled] = useState<boolean>();
  useEffect(() => {
    void plainStore.getItem(KEY).then((value) => setEnabled(value === 'true'));
  }, []);

  const saveSetting = (isOn: boolean) => {
    // Who hears of the change reads the value after it was written.
    void plainStore.setItem(KEY, String(isOn));
    setEnabled(isOn);
    EventEmitter.emit('@PERMANENT_SIDEBAR_SETTINGS');
  };

  return (
    <SettingsPage componentId={componentId}>
      {enabled !== undefined && (
        <SettingsSection>
          <SettingsSectionItem
            label={intl.formatMessage({ id: 'mobile.sidebar_settings.permanent' })}
            description={intl.formatMessage({ id: 'mobile.sidebar_settings.permanent_description' })}
            actionType="toggle"
            selected={enabled}
            action={saveSetting}
            separator
          />
        </SettingsSection>
      )}
    </SettingsPage>
  );
}
