import { useState } from 'react';
import { useIntl } from '@/i18n/IntlProvider';
import type { DeviceNotificationPreferences } from '@/platform/notificationPreferences/types';
import { ChoiceDialog } from '@/settings/dialogs/ChoiceDialog';
import { NotificationPreferencesBridge } from '@/settings/notifications/device-preferences';
import { SettingsSectionItem } from '@/settings/rows/SettingsSectionItem';

const SILENT = 'none';

/** Sound, vibration and light of this phone. They never reach the server. */
export function DeviceNotificationRows({ preferences }: { preferences: DeviceNotificationPreferences }) {
  const intl = useIntl();
  const { defaultUri, sounds } = preferences;
  const [selectedUri, setSelectedUri] = useState(preferences.selectedUri);
  const [shouldVibrate, setShouldVibrate] = useState(preferences.shouldVibrate);
  const [shouldBlink, setShouldBlink] = useState(preferences.shouldBlink);
  const [isChoosing, setIsChoosing] = useState(false);

  const silent = intl.formatMessage({ id: 'mobile.notification_settings_mobile.no_sound' });
  const defaultSound = sounds.find(({ uri }) => uri === defaultUri)?.name ?? silent;
  const choices = [
    {
      value: defaultUri,
      label: intl.formatMessage({ id: 'mobile.notification_settings_mobile.default_sound' }, { sound: defaultSound }),
    },
    { value: SILENT, label: silent },
    ...sounds.filter(({ uri }) => uri !== defaultUri).map(({ uri, name }) => ({ value: uri, label: name })),
  ];
  const chosen = selectedUri ?? defaultUri;

  return (
    <>
      <SettingsSectionItem
        label={intl.formatMessage({ id: 'mobile.notification_settings_mobile.sound' })}
        // A sound that the phone has no longer is not heard.
        description={choices.find(({ value }) => value === chosen)?.label ?? silent}
        action={() => setIsChoosing(true)}
        separator
      />
      <SettingsSectionItem
        label={intl.formatMessage({ id: 'mobile.notification_settings_mobile.vibrate' })}
        actionType="toggle"
        selected={shouldVibrate}
        action={(isOn) => {
          NotificationPreferencesBridge.setShouldVibrate(isOn);
          setShouldVibrate(isOn);
        }}
        separator
      />
      <SettingsSectionItem
        label={intl.formatMessage({ id: 'mobile.notification_settings_mobile.light' })}
        actionType="toggle"
        selected={shouldBlink}
        action={(isOn) => {
          NotificationPreferencesBridge.setShouldBlink(isOn);
          setShouldBlink(isOn);
        }}
        separator
      />
      {isChoosing && (
        <ChoiceDialog
          name="soundsSettings"
          title={intl.formatMessage({ id: 'mobile.notification_settings_mobile.sounds_title' })}
          choices={choices}
          value={chosen}
          onChoose={(uri) => {
            if (uri && uri !== SILENT) NotificationPreferencesBridge.play(uri);
          }}
          onClose={() => setIsChoosing(false)}
          onSave={(uri) => {
            const next = uri === defaultUri ? null : uri;
            NotificationPreferencesBridge.setNotificationSound(next);
            setSelectedUri(next);
          }}
        />
      )}
    </>
  );
}
