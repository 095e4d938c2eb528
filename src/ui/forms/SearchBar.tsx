import { type ReactNode, type Ref, useImperativeHandle, useRef } from 'react';
import {
  type StyleProp,
  StyleSheet,
  TextInput,
  type TextInputProps,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { dismiss } from '@/platform/keyboard';
import { afterInteractions } from '@/platform/navigation';
import { useStateThen } from '@/ui/forms/useStateThen';
import { AppIcon } from '@/ui/icons/AppIcon';
import { changeOpacity } from '@/ui/theme/theme';
import { inBrowser } from '@/ui/touch/environment';
import { Touchable } from '@/ui/touch/Touchable';

export type SearchBarHandle = { focus(): void; blur(): void; cancel(): void };

export type SearchBarProps = Pick<
  TextInputProps,
  | 'placeholder'
  | 'onChangeText'
  | 'onSelectionChange'
  | 'selectionColor'
  | 'returnKeyType'
  | 'keyboardType'
  | 'autoCapitalize'
  | 'autoFocus'
  | 'blurOnSubmit'
  | 'keyboardAppearance'
  | 'testID'
> & {
  /** The caller owns the text. */
  value?: string;
  /** Also the colour of each icon that has none of its own. */
  placeholderTextColor?: string;
  onSearchButtonPress?: (text: string) => void;
  /** The search mode has ended; the text is for the caller to clear. */
  onCancelButtonPress?: () => void;
  onFocus?: () => void;
  onBlur?: () => void;
  inputHeight?: number;
  /** Its background fills the band behind the field. */
  inputStyle?: StyleProp<TextStyle>;
  containerStyle?: StyleProp<ViewStyle>;
  backgroundColor?: string;
  tintColorSearch?: string;
  tintColorDelete?: string;
  titleCancelColor?: string;
  searchIconSize?: number;
  backArrowSize?: number;
  deleteIconSize?: number;
  /** In search mode a back arrow takes the place of the search icon. */
  showArrow?: boolean;
  /** Left of the field while nobody searches. */
  leftComponent?: ReactNode;
  ref?: Ref<SearchBarHandle>;
};

/** The one search field of the app. It is in search mode from its first focus until the user cancels. */
export function SearchBar({
  value = '',
  placeholder = 'Search',
  placeholderTextColor = changeOpacity('#000', 0.5),
  onChangeText,
  onSearchButtonPress,
  onCancelButtonPress,
  onFocus,
  onBlur,
  inputHeight,
  inputStyle,
  containerStyle,
  backgroundColor,
  tintColorSearch = placeholderTextColor,
  tintColorDelete = placeholderTextColor,
  titleCancelColor = placeholderTextColor,
  searchIconSize = 24,
  backArrowSize = 24,
  deleteIconSize = 20,
  showArrow = true,
  leftComponent,
  returnKeyType = 'search',
  ref,
  ...inputProps
}: SearchBarProps) {
  const theme = useSelector(getTheme);
  const intl = useIntl();
  const input = useRef<TextInput>(null);
  const [isSearching, setIsSearching] = useStateThen(false);

  const cancel = () => {
    dismiss();
    afterInteractions(() => setIsSearching(false, onCancelButtonPress));
  };

  useImperativeHandle(ref, () => ({
    focus: () => input.current?.focus(),
    blur: () => input.current?.blur(),
    cancel,
  }));

  // Otherwise the key would leave the whole screen.
  const onKeyUp = (event: KeyboardEvent) => {
    if (event.key !== 'Escape' || !value) return;
    event.stopPropagation();
    onChangeText?.('');
    // The button that had it may be gone with the text.
    input.current?.focus();
  };

  const { backgroundColor: bandColor, ...textStyle } = StyleSheet.flatten(inputStyle) ?? { backgroundColor: '#fff' };

  return (
    <View
      style={[
        styles.bar,
        { backgroundColor: backgroundColor ?? theme.colors.layoutBottom, height: inputHeight },
        containerStyle,
      ]}
    >
      {isSearching ? null : leftComponent}
      <View {...(inBrowser && { onKeyUp })} style={[styles.band, { backgroundColor: bandColor, height: inputHeight }]}>
        {isSearching && showArrow ? (
          <Touchable
            onPress={cancel}
            accessibilityLabel={intl.formatMessage({ id: 'mobile.post.cancel' })}
            style={styles.icon}
            testID="search-cancel"
          >
            <AppIcon type="material" name="arrow-back" size={backArrowSize} style={{ color: titleCancelColor }} />
          </Touchable>
        ) : (
          <View style={styles.icon}>
            <AppIcon type="material" name="search" size={searchIconSize} style={{ color: tintColorSearch }} />
          </View>
        )}
        <TextInput
          {...inputProps}
          ref={input}
          value={value}
          placeholder={placeholder}
          placeholderTextColor={placeholderTextColor}
          accessibilityLabel={placeholder}
          returnKeyType={returnKeyType}
          onChangeText={onChangeText}
          onFocus={() => setIsSearching(true, onFocus)}
          onBlur={() => onBlur?.()}
          onSubmitEditing={() => {
            if (value) onSearchButtonPress?.(value);
          }}
          autoCorrect={false}
          disableFullscreenUI
          underlineColorAndroid="transparent"
          style={[styles.input, textStyle]}
        />
        {isSearching && value ? (
          <Touchable
            onPress={() => {
              onChangeText?.('');
              input.current?.focus();
            }}
            accessibilityLabel={intl.formatMessage({ id: 'post_info.del' })}
            style={styles.icon}
            testID="search-clear"
          >
            <AppIcon type="material" name="close" size={deleteIconSize} style={{ color: tintColorDelete }} />
          </Touchable>
        ) : null}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', borderRadius: 8 },
  band: { flex: 1, flexDirection: 'row', alignItems: 'center', borderRadius: 8 },
  icon: { paddingHorizontal: 8, justifyContent: 'center' },
  input: {
    flex: 1,
    minWidth: 0,
    alignSelf: 'stretch',
    paddingVertical: 0,
    fontFamily: 'Roboto',
    fontWeight: 'normal',
    fontSize: 14,
    textAlignVertical: 'center',
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
});
