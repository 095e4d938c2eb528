import { useEffect, useRef, useState } from 'react';
import { Pressable, StyleSheet, TextInput, View } from 'react-native';
import { useSelector } from 'react-redux';
import { usePreventDoubleTap } from '@/common/timing';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { dismiss as dismissKeyboard, KeyboardBar } from '@/platform/keyboard';
import { FormattedText } from '@/ui/FormattedText';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { readingColumn } from '@/ui/layout/columns';
import { useBackPress } from '@/ui/screens/useBackPress';
import { Typography } from '@/ui/styles/global-styles';
import { changeOpacity, getKeyboardAppearanceFromTheme, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { inBrowser } from '@/ui/touch/environment';
import { Touchable } from '@/ui/touch/Touchable';
import { useEarlyTaps } from '@/ui/touch/useEarlyTaps';

type TextInputModalProps = {
  /** The screen that it lies over. */
  screenId: string;
  label: string;
  value: string;
  onSubmitEditing: (text: string) => void;
  onClose: () => void;
};

/** Edits one line of text in a bar on the keyboard, over the rest of its screen. */
export function TextInputModal({ screenId, label, value, onSubmitEditing, onClose }: TextInputModalProps) {
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const field = useRef<TextInput>(null);
  const earlyTaps = useEarlyTaps();
  const [text, setText] = useState(value);
  useEffect(() => {
    const before = inBrowser ? document.activeElement : null;
    field.current?.focus();
    return () => {
      if (before instanceof HTMLElement) before.focus();
    };
  }, []);
  useBackPress(screenId, true, onClose);
  const submit = usePreventDoubleTap(() => {
    // Keyboards add a space behind a word that they complete.
    const submitted = text.trim();
    if (!submitted) return;
    dismissKeyboard();
    onSubmitEditing(submitted);
    onClose();
  });
  return (
    <View
      {...earlyTaps}
      aria-modal
      accessibilityViewIsModal
      role="dialog"
      aria-label={label}
      style={StyleSheet.absoluteFill}
    >
      <Pressable
        accessibilityLabel={intl.formatMessage({ id: 'close' })}
        tabIndex={-1}
        onPress={onClose}
        style={style.outside}
      />
      <KeyboardBar style={style.bar}>
        <View style={style.field}>
          <TextInput
            ref={field}
            value={text}
            onChangeText={setText}
            onSubmitEditing={submit}
            accessibilityLabel={label}
            placeholder={label}
            placeholderTextColor={theme.colors.textDisabled}
            autoCorrect={false}
            autoCapitalize="none"
            returnKeyType="go"
            enablesReturnKeyAutomatically
            blurOnSubmit={false}
            keyboardAppearance={getKeyboardAppearanceFromTheme(theme)}
            style={style.input}
          />
          {text ? (
            <Touchable
              accessibilityLabel={intl.formatMessage({ id: 'post_info.del' })}
              onPress={() => {
                setText('');
                field.current?.focus();
              }}
              style={style.clear}
            >
              <AmbrellIcon
                name="stop-x-circle-regular"
                size={20}
                color={changeOpacity(theme.colors.textHighlighted, 0.3)}
              />
            </Touchable>
          ) : null}
        </View>
        <Touchable onPress={submit} disabled={!text.trim()} style={style.save}>
          <FormattedText id="save" style={style.saveText} />
        </Touchable>
      </KeyboardBar>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  outside: { ...StyleSheet.absoluteFill, backgroundColor: colors.overlay },
  bar: {
    ...readingColumn,
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 52,
    marginTop: 'auto',
    paddingLeft: 8,
    backgroundColor: colors.absoluteLight,
  },
  field: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    borderRadius: 8,
    backgroundColor: changeOpacity(colors.textHighlighted, 0.08),
  },
  input: {
    ...Typography.Small,
    flex: 1,
    minWidth: 0,
    height: 38,
    // The phone's own would cut the letters.
    paddingVertical: 0,
    paddingHorizontal: 12,
    outlineStyle: 'solid',
    outlineWidth: 0,
    color: colors.textHighlighted,
  },
  clear: { paddingHorizontal: 8 },
  save: { height: 52, paddingHorizontal: 16, justifyContent: 'center' },
  saveText: { fontSize: 14, fontWeight: '500', color: colors.secondaryMain },
}));
