import { useSelector } from 'react-redux';
import { DialogField } from '@/composer/dialogs/DialogField';
import type { DialogFieldProps } from '@/composer/dialogs/DialogFormField';
import { getTheme } from '@/entities/preferences/selectors';
import { Text } from '@/platform/text';
import { CheckmarkIcon } from '@/ui/icons/CheckmarkIcon';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

/** One of several options, all of them in sight. */
export function DialogRadioField({ element, value, errorText, onChange }: DialogFieldProps) {
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  return (
    <DialogField label={element.display_name} mark="required" helpText={element.help_text} errorText={errorText}>
      {element.options?.map((option, index) => (
        <Touchable
          key={option.value}
          accessibilityRole="radio"
          accessibilityLabel={option.text}
          aria-checked={option.value === value}
          onPress={() => onChange(option.value)}
          style={[style.row, index > 0 && style.separated]}
        >
          <Text style={style.text}>{option.text}</Text>
          {option.value === value && <CheckmarkIcon width={12} height={12} color={theme.colors.stateInfo} />}
        </Touchable>
      ))}
    </DialogField>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors: { textHighlighted } }) => ({
  row: { flexDirection: 'row', alignItems: 'center', height: 45, paddingHorizontal: 15 },
  separated: { borderTopWidth: 1, borderTopColor: changeOpacity(textHighlighted, 0.1) },
  text: { flex: 1, fontSize: 14, color: textHighlighted },
}));
