import { useState } from 'react';
import type { MessageId } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { ChoiceDialog } from '@/settings/dialogs/ChoiceDialog';
import { SettingsDialog } from '@/settings/dialogs/SettingsDialog';
import { SettingsHint } from '@/settings/dialogs/SettingsHint';
import { useEmailNotifications } from '@/settings/notifications/useEmailNotifications';
import { SettingsPage } from '@/settings/rows/SettingsPage';
import { SettingsSection } from '@/settings/rows/SettingsSection';
import { SettingsSectionItem } from '@/settings/rows/SettingsSectionItem';

type Interval = { value: string; id: MessageId; isBatched?: boolean };

const NEVER: Interval = { value: '0', id: 'user.settings.notifications.email.never' };
const INTERVALS: Interval[] = [
  { value: '30', id: 'user.settings.notifications.email.immediately' },
  { value: '900', id: 'mobile.user.settings.notifications.email.fifteenMinutes', isBatched: true },
  { value: '3600', id: 'user.settings.notifications.email.everyHour', isBatched: true },
  NEVER,
];

/** Whether and how often the user is told by mail. */
export function NotificationSettingsEmail({ componentId }: { componentId: string }) {
  const intl = useIntl();
  const { interval, isAllowed, hasBatching, siteName, isSaving, saveEmailNotifyProps } = useEmailNotifications();
  const [isOpen, setIsOpen] = useState(false);
  const title = intl.formatMessage({ id: 'user.settings.notifications.email.send' });
  const { id } = INTERVALS.find(({ value }) => value === interval) ?? NEVER;
  const dialog = { title, onClose: () => setIsOpen(false) };
  return (
    <SettingsPage componentId={componentId}>
      <SettingsSection>
        <SettingsSectionItem
          label={title}
          description={intl.formatMessage({ id: isAllowed ? id : 'user.settings.notifications.email.disabled' })}
          isSaving={isSaving}
          action={() => setIsOpen(true)}
          separator
        />
      </SettingsSection>
      {isOpen && isAllowed && (
        <ChoiceDialog
          {...dialog}
          name="emailSettings"
          choices={INTERVALS.filter(({ isBatched }) => hasBatching || !isBatched).map((choice) => ({
            value: choice.value,
            label: intl.formatMessage({ id: choice.id }),
          }))}
          value={interval}
          hint={intl.formatMessage({ id: 'user.settings.notifications.emailInfo' }, { siteName })}
          onSave={saveEmailNotifyProps}
        />
      )}
      {isOpen && !isAllowed && (
        <SettingsDialog {...dialog}>
          <SettingsHint>{intl.formatMessage({ id: 'user.settings.general.emailHelp2' })}</SettingsHint>
        </SettingsDialog>
      )}
    </SettingsPage>
  );
}
