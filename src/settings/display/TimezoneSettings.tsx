import { useEffect, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import type { UserTimezone } from '@/client/records';
import { useLatestTask } from '@/common/useLatestTask';
import { getCurrentUserId } from '@/entities/base';
import { getSupportedTimezones as selectTimezones } from '@/entities/general/selectors';
import { getSupportedTimezones } from '@/entities/general/server';
import { updateMe } from '@/entities/users/actions';
import { useIntl } from '@/i18n/IntlProvider';
import { getTimezoneRegion } from '@/settings/display/time-zones';
import { SettingsPage } from '@/settings/rows/SettingsPage';
import { SettingsSection } from '@/settings/rows/SettingsSection';
import { SettingsSectionItem } from '@/settings/rows/SettingsSectionItem';
import { getDeviceTimezone, getUserTimezone } from '@/shell/device/time-zone';
import { goToScreen } from '@/shell/navigation/navigation';
import type { StoreState } from '@/store/state';
import { useErrorFlash } from '@/ui/flash/useErrorFlash';

/** Whether the user's clocks follow the device or a zone of their own. */
export function TimezoneSettings({ componentId }: { componentId: string }) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const { timezone, isSaving, submit } = useTimezone();
  // The switch is off already, but there is no zone to save yet.
  const [isChoosing, setIsChoosing] = useState(false);
  const isAutomatic = timezone.useAutomaticTimezone && !isChoosing;

  const hasTimezones = useSelector(selectTimezones).length > 0;
  useEffect(() => {
    if (!hasTimezones) void dispatch(getSupportedTimezones());
  }, [hasTimezones, dispatch]);

  const { manualTimezone } = timezone;
  const updateManualTimezone = (zone: string) => {
    setIsChoosing(false);
    void submit({ useAutomaticTimezone: 'false', automaticTimezone: '', manualTimezone: zone });
  };
  const updateAutomaticTimezone = (isOn: boolean) => {
    setIsChoosing(!isOn && !manualTimezone);
    if (isOn) {
      void submit({ useAutomaticTimezone: 'true', automaticTimezone: getDeviceTimezone(), manualTimezone });
    } else if (manualTimezone) updateManualTimezone(manualTimezone);
  };
  const goToSelectTimezone = () => {
    const title = intl.formatMessage({ id: 'mobile.timezone_settings.select' });
    void goToScreen('SelectTimezone', title, { selectedTimezone: manualTimezone, onBack: updateManualTimezone });
  };

  return (
    <SettingsPage componentId={componentId}>
      <SettingsSection>
        <SettingsSectionItem
          label={intl.formatMessage({ id: 'mobile.timezone_settings.automatically' })}
          description={isAutomatic ? getTimezoneRegion(timezone.automaticTimezone) : ''}
          actionType="toggle"
          selected={isAutomatic}
          isSaving={isSaving}
          action={updateAutomaticTimezone}
          separator
        />
        {!isAutomatic && (
          <SettingsSectionItem
            label={intl.formatMessage({ id: 'mobile.timezone_settings.manual' })}
            description={getTimezoneRegion(manualTimezone)}
            actionType="arrow"
            action={goToSelectTimezone}
            separator
          />
        )}
      </SettingsSection>
    </SettingsPage>
  );
}

/** The zone as it holds or soon will. It is the stored one again when the server refuses a change. */
function useTimezone() {
  const dispatch = useDispatch<Dispatch>();
  const showError = useErrorFlash();
  const stored = useSelector((state: StoreState) => getUserTimezone(state, getCurrentUserId(state)));
  const [isSaving, run] = useLatestTask();
  const [wanted, setWanted] = useState<UserTimezone | null>(null);
  if (!isSaving && wanted) setWanted(null);

  const submit = (timezone: UserTimezone) => {
    setWanted(timezone);
    return run(async () => {
      const { error } = await dispatch(updateMe({ timezone }));
      if (error) showError(error);
    });
  };
  const timezone = wanted ? { ...wanted, useAutomaticTimezone: wanted.useAutomaticTimezone === 'true' } : stored;
  return { timezone, isSaving, submit };
}
