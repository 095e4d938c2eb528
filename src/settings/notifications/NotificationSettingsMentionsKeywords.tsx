import { useState } from 'react';
import { View } from 'react-native';
import { useScreen } from '@/platform/navigation';
import { FramedTextInput } from '@/settings/rows/FramedTextInput';
import { SettingsHint } from '@/settings/rows/SettingsHint';
import { SettingsPage } from '@/settings/rows/SettingsPage';
import { popTopScreen } from '@/shell/navigation/navigation';
import { FormattedText } from '@/ui/FormattedText';

type KeywordsProps = { componentId: string; keywords: string; onBack: (keywords: string) => void };

/** Edits the words that trigger a mention, and hands them back as they were typed. */
export function NotificationSettingsMentionsKeywords({ componentId, keywords, onBack }: KeywordsProps) {
  const [text, setText] = useState(keywords);
  useScreen({ screenDidDisappear: () => onBack(text) });
  return (
    <SettingsPage componentId={componentId}>
      <FramedTextInput
        autoFocus
        value={text}
        onChangeText={setText}
        blurOnSubmit
        onSubmitEditing={() => popTopScreen(componentId)}
        placeholder={{ id: 'mobile.notification_settings_mentions.keywordsDescription' }}
      />
      <View style={{ paddingHorizontal: 16 }}>
        <SettingsHint>
          <FormattedText id="mobile.notification_settings_mentions.keywordsHelp" />
        </SettingsHint>
      </View>
    </SettingsPage>
  );
}
