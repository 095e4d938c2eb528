import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { DialogField } from '@/composer/dialogs/DialogField';
import type { DialogFieldProps } from '@/composer/dialogs/DialogFormField';
import { getTheme } from '@/entities/preferences/selectors';
import { Text } from '@/platform/text';
import { Switch } from '@/ui/kit/Switch';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

/** Yes or no, held as a text. */
export function DialogSwitchField({ element, value, errorText, onChange }: DialogFieldProps) {
  const style = getStyleSheet(useSelector(getTheme));
  return (
    <DialogField
      label={element.display_name}
      mark={element.optional ? 'optional' : 'required'}
      helpText={element.help_text}
      errorText={errorText}
    >
      <View style={style.row}>
        <Text style={style.text}>{element.placeholder}</Text>
        <Switch
          accessibilityLabel={[element.display_name, element.placeholder].filter(Boolean).join(', ')}
          value={value === 'true'}
          onValueChange={(isOn) => onChange(String(isOn))}
        />
      </View>
    </DialogField>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors: { textHighlighted } }) => ({
  row: { flexDirection: 'row', alignItems: 'center', height: 40, paddingHorizontal: 15 },
  text: { flex: 1, fontSize: 14, color: textHighlighted },
}));
