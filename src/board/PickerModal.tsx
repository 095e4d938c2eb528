import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import type { MessageId } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { dismissModal } from '@/shell/navigation/navigation';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { Divider } from '@/ui/kit/Divider';
import { SheetHeader } from '@/ui/sheets/SheetHeader';
import { SlideUpPanel } from '@/ui/sheets/SlideUpPanel';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

/** The value is what the caller gets. It is shown too, unless there is a message for it. */
export type PickerOption = { value: string; i18_id?: MessageId };

export type PickerModalProps = {
  values: readonly PickerOption[];
  title: string;
  /** The message to show in place of the title. */
  titleId?: MessageId;
  onSelectItem?: (value: string, i18_id?: MessageId) => void;
};

/** A sheet with a short list, of which one value is chosen. */
export function PickerModal({ values, title, titleId, onSelectItem }: PickerModalProps) {
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const textOf = (id: MessageId | undefined, text: string) => (id ? intl.formatMessage({ id }) : text);

  const handlePress = ({ value, i18_id }: PickerOption) => {
    if (!onSelectItem) return;
    onSelectItem(value, i18_id);
    void dismissModal();
  };

  return (
    <SlideUpPanel
      marginFromTop={20}
      initialPosition={0.9}
      theme={theme}
      onRequestClose={() => void dismissModal()}
      header={() => <SheetHeader title={textOf(titleId, title)} />}
    >
      {values.map((option) => (
        <View key={option.value}>
          <Touchable onPress={() => handlePress(option)} style={style.row}>
            <Text style={style.label}>{textOf(option.i18_id, option.value)}</Text>
            <AmbrellIcon name="chevron-small-right-regular" size={20} color={theme.colors.textDisabled} />
          </Touchable>
          <Divider color={theme.colors.layoutDivider} />
        </View>
      ))}
    </SlideUpPanel>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 16, minHeight: 56 },
  label: { ...Typography.Small, flex: 1, color: colors.textHighlighted },
}));
