import { useIntl } from '@/i18n/IntlProvider';
import { ChoiceDialog, type ChoiceDialogProps } from '@/settings/dialogs/ChoiceDialog';
import { useClockDisplay } from '@/settings/display/useClockDisplay';
import { popTopScreen } from '@/shell/navigation/navigation';

/** Asks for a clock of 12 or 24 hours. */
export function ClockDialog(props: Pick<ChoiceDialogProps, 'value' | 'onClose' | 'onSave'>) {
  const intl = useIntl();
  return (
    <ChoiceDialog
      {...props}
      name="clockSettings"
      title={intl.formatMessage({ id: 'mobile.advanced_settings.clockDisplay' })}
      choices={[
        { value: 'false', label: intl.formatMessage({ id: 'user.settings.display.normalClock' }) },
        { value: 'true', label: intl.formatMessage({ id: 'user.settings.display.militaryClock' }) },
      ]}
      hint={intl.formatMessage({ id: 'user.settings.display.preferTime' })}
    />
  );
}

/** The same as a screen of its own, which closes with the dialog. */
export function ClockDisplaySettings({ componentId }: { componentId: string }) {
  const { militaryTime, saveClockDisplayPreference } = useClockDisplay();
  return (
    <ClockDialog value={militaryTime} onClose={() => popTopScreen(componentId)} onSave={saveClockDisplayPreference} />
  );
}
