import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { ChannelRecord, UserRecord } from '@/client/records';
import { usePreventDoubleTap } from '@/common/timing';
import { getTeammateNameDisplaySetting, getTheme } from '@/entities/preferences/selectors';
import { displayUsername } from '@/entities/users/helpers';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { setAutocompleteSelector } from '@/shell/chat/post';
import { isLandscape } from '@/shell/device/device';
import { goToScreen } from '@/shell/navigation/navigation';
import type { MenuOption, StoreState } from '@/store/state';
import { FormattedText } from '@/ui/FormattedText';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { restOfRow } from '@/ui/layout/columns';
import { paddingHorizontal } from '@/ui/layout/insets';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

export type AutocompleteSelectorProps = {
  /** Shown while nothing is chosen, and above the list to choose from. */
  placeholder: string;
  label?: string;
  /** "users" or "channels"; without it the options are offered. */
  dataSource?: string;
  options?: MenuOption[];
  /** What was chosen before, or elsewhere. */
  selected?: MenuOption;
  onSelected?: (chosen: MenuOption) => void;
  optional?: boolean;
  showRequiredAsterisk?: boolean;
  helpText?: ReactNode;
  errorText?: ReactNode;
  roundedBorders?: boolean;
  disabled?: boolean;
};

/** A field that opens a list with a search and shows what was chosen there. */
export function AutocompleteSelector(props: AutocompleteSelectorProps) {
  const { label, optional = false, roundedBorders = true, disabled = false, helpText, errorText } = props;
  const intl = useIntl();
  const style = getStyleSheet(useSelector(getTheme));
  const sides = paddingHorizontal(useSelector(isLandscape));
  const placeholder = props.placeholder || intl.formatMessage({ id: 'mobile.action_menu.select' });
  const { selectedText, goToSelectorScreen } = useChoice(props, placeholder);
  return (
    <View style={style.container}>
      {label ? (
        <Text style={[style.label, sides]}>
          {label}
          {optional ? (
            <>
              {' '}
              <FormattedText id="channel_modal.optional" style={style.optional} />
            </>
          ) : (
            props.showRequiredAsterisk && <Text style={style.asterisk}> *</Text>
          )}
        </Text>
      ) : null}
      <Touchable
        testID="autocomplete-selector"
        accessibilityLabel={[label || placeholder, selectedText].filter(Boolean).join(', ')}
        disabled={disabled}
        onPress={goToSelectorScreen}
        style={[style.field, roundedBorders ? style.rounded : style.band, disabled && style.disabled, sides]}
      >
        <Text numberOfLines={1} style={[style.text, !selectedText && style.placeholder]}>
          {selectedText || placeholder}
        </Text>
        <AmbrellIcon name="chevron-down-filled" size={12} style={style.placeholder} />
      </Touchable>
      {helpText ? <Text style={[style.help, sides]}>{helpText}</Text> : null}
      {errorText ? <Text style={[style.error, sides]}>{errorText}</Text> : null}
    </View>
  );
}

/** The newest choice, wherever it was made, and the way to another one. */
function useChoice({ dataSource, options, selected, onSelected }: AutocompleteSelectorProps, title: string) {
  const dispatch = useDispatch();
  const store = useStore<StoreState>();
  const [given, setGiven] = useState(selected);
  const [selectedText, setSelectedText] = useState(selected?.text ?? '');
  if (selected?.value !== given?.value || selected?.text !== given?.text) {
    setGiven(selected);
    setSelectedText(selected?.text ?? '');
  }

  const handleSelect = (chosen: unknown) => {
    const option = toOption(chosen, getTeammateNameDisplaySetting(store.getState()));
    if (!option) return;
    setSelectedText(option.text);
    onSelected?.(option);
  };
  const goToSelectorScreen = usePreventDoubleTap(() => {
    dispatch(setAutocompleteSelector(dataSource, handleSelect, options));
    void goToScreen('SelectorScreen', title);
  });
  return { selectedText, goToSelectorScreen };
}

const isUser = (chosen: object): chosen is UserRecord => 'username' in chosen;
const isChannel = (chosen: object): chosen is ChannelRecord => 'display_name' in chosen;
const isOption = (chosen: object): chosen is MenuOption => 'text' in chosen && 'value' in chosen;

/** The list hands back the whole record of the row that was pressed. */
function toOption(chosen: unknown, nameDisplay: string): MenuOption | null {
  if (typeof chosen !== 'object' || !chosen) return null;
  if (isUser(chosen)) return { text: displayUsername(chosen, nameDisplay), value: chosen.id };
  if (isChannel(chosen)) return { text: chosen.display_name, value: chosen.id };
  return isOption(chosen) ? { text: chosen.text, value: chosen.value } : null;
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => {
  const muted = changeOpacity(colors.textHighlighted, 0.6);
  return {
    container: { width: '100%', marginVertical: 4 },
    label: { color: colors.textHighlighted, fontSize: 14, marginBottom: 8, marginLeft: 15, marginTop: 15 },
    optional: { color: muted, fontSize: 14 },
    asterisk: { color: colors.stateNegative, fontSize: 14 },
    field: {
      alignItems: 'center',
      backgroundColor: colors.layoutTop,
      borderColor: changeOpacity(colors.textHighlighted, 0.1),
      borderWidth: 1,
      flexDirection: 'row',
      height: 40,
      paddingHorizontal: 8,
    },
    rounded: { borderRadius: 5 },
    // Across the page, as the other fields of a form.
    band: { borderLeftWidth: 0, borderRightWidth: 0, paddingHorizontal: 15 },
    disabled: { opacity: 0.5 },
    text: { ...restOfRow, color: colors.textHighlighted, fontSize: 14, marginRight: 8 },
    placeholder: { color: muted },
    help: { color: muted, fontSize: 12, marginHorizontal: 15, marginTop: 8 },
    error: { color: colors.stateNegative, fontSize: 12, marginHorizontal: 15, marginTop: 8 },
  };
});
