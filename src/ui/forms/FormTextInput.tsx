import { type ReactNode, type Ref, useImperativeHandle, useRef, useState } from 'react';
import { type StyleProp, TextInput, type TextInputProps, type TextStyle, View, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { useStateThen } from '@/ui/forms/useStateThen';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { focusInPlace, keepsFocus } from '@/ui/touch/focus';

export type FormTextInputHandle = {
  focus(): void;
  /** The same without scrolling, for a form that is still sliding in. */
  focusInPlace(): void;
  blur(): void;
  isFocused(): boolean;
  /** Fills the field as if the text had been typed. */
  setText(text: string): void;
};

export type FormTextInputProps = Omit<TextInputProps, 'value' | 'style'> & {
  inputStyle?: StyleProp<TextStyle>;
  containerStyle?: StyleProp<ViewStyle>;
  /** Drawn in the box, right of the field. */
  additionalView?: ReactNode;
  inputRef?: Ref<FormTextInputHandle>;
};

/** A text field in a rounded box that lights up while it has the focus. It keeps its own text. */
export function FormTextInput({
  inputStyle,
  containerStyle,
  additionalView,
  inputRef,
  placeholder = 'Placeholder',
  defaultValue = '',
  placeholderTextColor,
  onChangeText,
  onFocus,
  onBlur,
  multiline = false,
  ...rest
}: FormTextInputProps) {
  const theme = useSelector(getTheme);
  const { textInputContainerV2 } = globalStylesWithTheme(theme);
  const style = getStyleSheet(theme);
  const field = useRef<TextInput>(null);
  const [text, setText] = useState(defaultValue);
  const [isActive, setIsActive] = useStateThen(false);

  const change = (next: string) => {
    setText(next);
    onChangeText?.(next);
  };

  useImperativeHandle(inputRef, () => ({
    focus: () => field.current?.focus(),
    focusInPlace: () => focusInPlace(field.current),
    blur: () => field.current?.blur(),
    isFocused: () => field.current?.isFocused() ?? false,
    setText: change,
  }));

  return (
    <View style={style.outer}>
      <View style={[textInputContainerV2, isActive ? style.activeBox : style.box, containerStyle]}>
        <TextInput
          autoCorrect={false}
          autoCapitalize="none"
          underlineColorAndroid="transparent"
          blurOnSubmit={false}
          disableFullscreenUI
          accessibilityLabel={placeholder}
          {...rest}
          ref={field}
          value={text}
          onChangeText={change}
          placeholder={placeholder}
          placeholderTextColor={placeholderTextColor ?? theme.colors.textDisabled}
          multiline={multiline}
          onFocus={(event) => setIsActive(true, () => onFocus?.(event))}
          onBlur={(event) => setIsActive(false, () => onBlur?.(event))}
          style={[style.input, inputStyle, style.room, multiline && style.lines]}
        />
        {additionalView ? (
          <View {...keepsFocus} style={style.additionalView}>
            {additionalView}
          </View>
        ) : null}
      </View>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  outer: { padding: 8 },
  box: { borderColor: colors.layoutTop },
  activeBox: { borderColor: colors.primaryMain },
  input: { flex: 1, fontSize: 16, fontFamily: 'Roboto', color: colors.textHighlighted },
  // The box shows the focus, and all of it can be tapped.
  room: { minHeight: 46, outlineStyle: 'solid', outlineWidth: 0 },
  lines: { paddingVertical: 12 },
  additionalView: { justifyContent: 'center' },
}));
