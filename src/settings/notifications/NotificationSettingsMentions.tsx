import { useState } from 'react';
import { useSelector } from 'react-redux';
import type { NotifyProps } from '@/client/records';
import { getCurrentUser } from '@/entities/base';
import { getNotificationProps } from '@/entities/users/notification-props';
import type { MessageId } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { useScreen } from '@/platform/navigation';
import { ChoiceDialog } from '@/settings/dialogs/ChoiceDialog';
import { KeywordsDialog } from '@/settings/notifications/KeywordsDialog';
import { joinMentionKeys, splitMentionKeys } from '@/settings/notifications/mention-keys';
import { useHandBack } from '@/settings/notifications/useHandBack';
import { SettingsPage } from '@/settings/rows/SettingsPage';
import { SettingsSection } from '@/settings/rows/SettingsSection';
import { SettingsSectionItem } from '@/settings/rows/SettingsSectionItem';

const REPLIES: Record<'any' | 'root' | 'never', MessageId> = {
  any: 'mobile.account_notifications.threads_start_participate',
  root: 'mobile.account_notifications.threads_start',
  never: 'mobile.account_notifications.threads_mentions',
};
const repliesOf = (comments?: string) => (comments === 'root' || comments === 'never' ? comments : 'any');

type MentionsProps = {
  componentId: string;
  /** Changed the last time, and not saved yet. */
  onTheirWay?: NotifyProps;
  /** Saves what was changed here, when the screen is left or hidden. */
  onBack: (changes: NotifyProps) => Promise<boolean>;
};

/** What counts as a mention of the user, and which replies notify. */
export function NotificationSettingsMentions({ componentId, onTheirWay = {}, onBack }: MentionsProps) {
  const intl = useIntl();
  const user = useSelector(getCurrentUser);
  const stored = getNotificationProps(user);
  const { first_name = '', username = '' } = user ?? {};
  const [changes, setChanges] = useState<NotifyProps>(onTheirWay);
  const [dialog, setDialog] = useState<'keywords' | 'replies' | null>(null);

  const notifyProps: NotifyProps = { ...stored, ...changes };
  const { usernameMention, keywords } = splitMentionKeys(notifyProps.mention_keys, username);
  const replies = repliesOf(notifyProps.comments);

  // Also what is stored already: something else may be on its way.
  const change = (name: string, value: string) => setChanges({ ...changes, [name]: value });
  useScreen({ screenDidDisappear: useHandBack(changes, onBack) });

  return (
    <SettingsPage componentId={componentId}>
      <SettingsSection>
        {first_name !== '' && (
          <SettingsSectionItem
            label={first_name}
            description={intl.formatMessage({ id: 'mobile.notification_settings.mentions.sensitiveName' })}
            actionType="toggle"
            selected={notifyProps.first_name === 'true'}
            action={(isOn) => change('first_name', String(isOn))}
            separator
          />
        )}
        <SettingsSectionItem
          label={username}
          description={intl.formatMessage({ id: 'mobile.notification_settings.mentions.sensitiveUsername' })}
          actionType="toggle"
          selected={usernameMention}
          action={(isOn) => change('mention_keys', joinMentionKeys(keywords, isOn, username))}
          separator
        />
        <SettingsSectionItem
          label="@channel, @all, @here"
          description={intl.formatMessage({ id: 'mobile.notification_settings.mentions.channelWide' })}
          actionType="toggle"
          selected={notifyProps.channel === 'true'}
          action={(isOn) => change('channel', String(isOn))}
          separator
        />
        <SettingsSectionItem
          label={intl.formatMessage({ id: 'mobile.notification_settings_mentions.keywords' })}
          description={
            keywords || intl.formatMessage({ id: 'mobile.notification_settings_mentions.keywordsDescription' })
          }
          action={() => setDialog('keywords')}
          separator
        />
        <SettingsSectionItem
          label={intl.formatMessage({ id: 'user.settings.notifications.comments' })}
          description={intl.formatMessage({ id: REPLIES[replies] })}
          action={() => setDialog('replies')}
          separator
        />
      </SettingsSection>
      {dialog === 'keywords' && (
        <KeywordsDialog
          keywords={keywords}
          onClose={() => setDialog(null)}
          onSave={(words) => change('mention_keys', joinMentionKeys(words, usernameMention, username))}
        />
      )}
      {dialog === 'replies' && (
        <ChoiceDialog
          name="replySettings"
          title={intl.formatMessage({ id: 'mobile.notification_settings.mentions.reply_title' })}
          choices={Object.entries(REPLIES).map(([value, id]) => ({ value, label: intl.formatMessage({ id }) }))}
          value={replies}
          onClose={() => setDialog(null)}
          onSave={(comments) => change('comments', comments)}
        />
      )}
    </SettingsPage>
  );
}
