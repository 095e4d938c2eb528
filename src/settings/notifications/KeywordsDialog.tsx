import { useState } from 'react';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { SettingsDialog } from '@/settings/dialogs/SettingsDialog';
import { SettingsHint } from '@/settings/dialogs/SettingsHint';
import { TextInputWithLocalizedPlaceholder } from '@/ui/forms/TextInputWithLocalizedPlaceholder';
import { changeOpacity, getKeyboardAppearanceFromTheme } from '@/ui/theme/theme';
import { inBrowser } from '@/ui/touch/environment';

type KeywordsDialogProps = { keywords: string; onClose: () => void; onSave: (keywords: string) => void };

/** Edits the words that trigger a mention. */
export function KeywordsDialog({ keywords, onClose, onSave }: KeywordsDialogProps) {
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const { textHighlighted, stateInfo } = theme.colors;
  const [text, setText] = useState(keywords);
  const save = () => onSave(text);
  return (
    <SettingsDialog
      title={intl.formatMessage({ id: 'mobile.notification_settings_mentions.keywords' })}
      onClose={onClose}
      onSave={save}
    >
      <TextInputWithLocalizedPlaceholder
        // In the browser the dialog does this itself, once it has noted where the focus has to return to.
        autoFocus={!inBrowser}
        value={text}
        onChangeText={setText}
        onSubmitEditing={() => {
          onClose();
          save();
        }}
        placeholder={{ id: 'mobile.notification_settings_mentions.keywordsDescription' }}
        placeholderTextColor={changeOpacity(textHighlighted, 0.4)}
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="done"
        returnKeyLabel={intl.formatMessage({ id: 'mobile.notification_settings.modal_save' })}
        keyboardAppearance={getKeyboardAppearanceFromTheme(theme)}
        style={{
          height: 40,
          paddingVertical: 0,
          fontSize: 15,
          color: textHighlighted,
          borderBottomWidth: 1,
          borderBottomColor: stateInfo,
          outlineStyle: 'solid',
          outlineWidth: 0,
        }}
      />
      <SettingsHint>{intl.formatMessage({ id: 'mobile.notification_settings_mentions.keywordsHelp' })}</SettingsHint>
    </SettingsDialog>
  );
}
