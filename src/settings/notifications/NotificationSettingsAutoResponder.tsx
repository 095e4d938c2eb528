import { useEffect, useRef, useState } from 'react';
import type { TextInput } from 'react-native';
import { useSelector } from 'react-redux';
import { General } from '@/client/constants/general';
import type { NotifyProps } from '@/client/records';
import { getCurrentUser, getCurrentUserId } from '@/entities/base';
import { getNotificationProps } from '@/entities/users/notification-props';
import { getStatusForUserId } from '@/entities/users/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { type AutoResponderEdits, getAutoResponderChanges } from '@/settings/notifications/auto-responder';
import { useHandBack } from '@/settings/notifications/useHandBack';
import { FramedTextInput } from '@/settings/rows/FramedTextInput';
import { SettingsPage } from '@/settings/rows/SettingsPage';
import { SettingsSection } from '@/settings/rows/SettingsSection';
import { SettingsSectionItem } from '@/settings/rows/SettingsSectionItem';
import type { StoreState } from '@/store/state';

const FOCUS_DELAY = 500;

type AutoResponderProps = {
  componentId: string;
  /** Saves what was changed here, when the screen is closed or hidden. */
  onBack: (changes: NotifyProps) => Promise<boolean>;
};

/** Answers direct messages while the user is away. */
export function NotificationSettingsAutoResponder({ componentId, onBack }: AutoResponderProps) {
  const intl = useIntl();
  const stored = getNotificationProps(useSelector(getCurrentUser));
  const status = useSelector((state: StoreState) => getStatusForUserId(state, getCurrentUserId(state)));
  const wasOn = status === General.OUT_OF_OFFICE && stored.auto_responder_active === 'true';
  const [edits, setEdits] = useState<AutoResponderEdits>({});
  const defaultMessage = intl.formatMessage({ id: 'mobile.notification_settings.auto_responder.default_message' });
  const { isOn = wasOn, message = stored.auto_responder_message || defaultMessage } = edits;

  const input = useRef<TextInput>(null);
  useEffect(() => {
    const timer = setTimeout(() => requestAnimationFrame(() => input.current?.focus()), FOCUS_DELAY);
    return () => clearTimeout(timer);
  }, []);

  const handBack = useHandBack(getAutoResponderChanges({ wasOn, stored, edits, defaultMessage }), onBack, true);
  useEffect(() => handBack, [handBack]);

  return (
    <SettingsPage componentId={componentId}>
      <SettingsSection>
        <SettingsSectionItem
          label={intl.formatMessage({ id: 'mobile.notification_settings.auto_responder.enabled' })}
          actionType="toggle"
          selected={isOn}
          action={(next) => setEdits({ ...edits, isOn: next })}
          separator
        />
      </SettingsSection>
      {isOn && (
        <SettingsSection headerId="mobile.notification_settings.auto_responder.message_title">
          <FramedTextInput
            ref={input}
            value={message}
            onChangeText={(text) => setEdits({ ...edits, message: text })}
            placeholder={{ id: 'mobile.notification_settings.auto_responder.message_placeholder' }}
          />
        </SettingsSection>
      )}
      <SettingsSection footerId="mobile.notification_settings.auto_responder.footer_message" />
    </SettingsPage>
  );
}
