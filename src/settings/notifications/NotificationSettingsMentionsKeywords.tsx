import { useState } from 'react';
import { useScreen } from '@/platform/navigation';
import { FramedTextInput } from '@/settings/rows/FramedTextInput';
import { SettingsPage } from '@/settings/rows/SettingsPage';
import { SettingsSection } from '@/settings/rows/SettingsSection';
import { popTopScreen } from '@/shell/navigation/navigation';

type KeywordsProps = { componentId: string; keywords: string; onBack: (keywords: string) => void };

/** Edits the words that trigger a mention, and hands them back as they were typed. */
export function NotificationSettingsMentionsKeywords({ componentId, keywords, onBack }: KeywordsProps) {
  const [text, setText] = useState(keywords);
  useScreen({ screenDidDisappear: () => onBack(text) });
  return (
    <SettingsPage componentId={componentId}>
      <SettingsSection footerId="mobile.notification_settings_mentions.keywordsHelp">
        <FramedTextInput
          autoFocus
          value={text}
          onChangeText={setText}
          blurOnSubmit
          onSubmitEditing={() => popTopScreen(componentId)}
          placeholder={{ id: 'mobile.notification_settings_mentions.keywordsDescription' }}
        />
      </SettingsSection>
    </SettingsPage>
  );
}
