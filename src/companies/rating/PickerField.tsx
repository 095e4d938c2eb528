import { useState } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import type { PickerOption } from '@/board/PickerModal';
import { getYears, type PickerFieldSchema, type QuestionId } from '@/companies/rating/former-employee';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { showModalOverCurrentContext } from '@/shell/navigation/navigation';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

type PickerFieldProps = {
  schema: PickerFieldSchema;
  onPickedItem: (answer: { id: QuestionId; value: string }) => void;
};

/** A question whose answer is chosen from a sheet. */
export function PickerField({ schema, onPickedItem }: PickerFieldProps) {
  const { id, label, label_i18n_id, placeholder, placeholder_i18n_id, type, form_values } = schema;
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const [picked, setPicked] = useState<PickerOption>();
  const textOf = ({ value, i18_id }: PickerOption) => (i18_id ? intl.formatMessage({ id: i18_id }) : value);
  const title = textOf({ value: label, i18_id: label_i18n_id });
  const shown = textOf(picked ?? { value: placeholder, i18_id: placeholder_i18n_id });

  const handlePress = () => {
    const values = type === 'dynamic' ? getYears(new Date()) : form_values;
    void showModalOverCurrentContext('PickerModal', {
      values,
      title: label,
      titleId: label_i18n_id,
      onSelectItem: (value, i18_id) => {
        setPicked({ value, i18_id });
        onPickedItem({ id, value });
      },
    });
  };

  return (
    <View style={style.field}>
      <Text style={style.label}>{title.toUpperCase()}</Text>
      <Touchable
        testID={`pick-${id}`}
        accessibilityLabel={`${title}: ${shown}`}
        onPress={handlePress}
        style={style.box}
      >
        <Text numberOfLines={1} style={[style.value, !picked && style.placeholder]}>
          {shown}
        </Text>
        <AmbrellIcon name="chevron-down-filled" size={12} color={theme.colors.textDisabled} />
      </Touchable>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  field: { gap: 8 },
  label: { ...Typography.Micro, color: colors.textMuted },
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 48,
    paddingHorizontal: 16,
    borderRadius: 8,
    backgroundColor: colors.layoutBottom,
  },
  value: { ...Typography.Small, color: colors.textHighlighted, flex: 1 },
  placeholder: { color: colors.textDisabled },
}));
