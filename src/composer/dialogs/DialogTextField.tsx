import { useState } from 'react';
import { TextInput, type TextInputProps } from 'react-native';
import { useSelector } from 'react-redux';
import { DialogField } from '@/composer/dialogs/DialogField';
import type { DialogFieldProps } from '@/composer/dialogs/DialogFormField';
import { getTheme } from '@/entities/preferences/selectors';
import { isAndroid } from '@/platform/device';
import { changeOpacity, getKeyboardAppearanceFromTheme, makeStyleSheetFromTheme } from '@/ui/theme/theme';

const KEYBOARDS: ReadonlyMap<string | undefined, TextInputProps['keyboardType']> = new Map([
  ['email', 'email-address'],
  ['number', 'numeric'],
  ['tel', 'phone-pad'],
  ['url', isAndroid ? 'default' : 'url'],
]);
const LONGEST_LINE = 150;
const LONGEST_TEXT = 3000;

/** One line or several. Of a number field only the whole number at its beginning is kept. */
export function DialogTextField({ element, value, errorText, onChange }: DialogFieldProps) {
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const { textHighlighted } = theme.colors;
  // A number begins with its sign.
  const [sign, setSign] = useState('');
  const isArea = element.type === 'textarea';
  const isNumber = !isArea && element.subtype === 'number';

  function change(text: string): void {
    setSign(/^\s*([-+])$/.exec(text)?.[1] ?? '');
    onChange(isNumber ? Number.parseInt(text, 10) : text);
  }
  const isSecret = !isArea && element.subtype === 'password';
  return (
    <DialogField
      label={element.display_name}
      mark={element.optional ? undefined : 'required'}
      helpText={element.help_text}
      errorText={errorText}
    >
      <TextInput
        accessibilityLabel={element.display_name}
        value={value === null || Number.isNaN(value) ? sign : String(value)}
        onChangeText={change}
        placeholder={element.placeholder}
        placeholderTextColor={changeOpacity(textHighlighted, 0.5)}
        keyboardType={KEYBOARDS.get(isArea ? undefined : element.subtype) ?? 'default'}
        keyboardAppearance={getKeyboardAppearanceFromTheme(theme)}
        secureTextEntry={isSecret}
        // The browser would fill in the password of the person's own account.
        autoComplete={isSecret ? 'new-password' : undefined}
        maxLength={element.max_length || (isArea ? LONGEST_TEXT : LONGEST_LINE)}
        multiline={isArea}
        autoCapitalize="none"
        autoCorrect={false}
        disableFullscreenUI
        underlineColorAndroid="transparent"
        style={[style.input, isArea && style.area]}
      />
    </DialogField>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors: { textHighlighted } }) => ({
  input: { height: 40, paddingVertical: 0, paddingHorizontal: 15, fontSize: 14, color: textHighlighted },
  area: { height: 125, paddingVertical: 10, textAlignVertical: 'top' },
}));
