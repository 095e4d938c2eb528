import { useEffect, useRef, useState } from 'react';
import { ActivityIndicator, Image, type TextInput } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { openApp } from '@/auth/sign-in/completion';
import { getLoginErrorMessage } from '@/auth/sign-in/login-errors';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { useOneTask } from '@/common/useOneTask';
import { getTheme } from '@/entities/preferences/selectors';
import { login } from '@/entities/users/actions';
import { useIntl } from '@/i18n/IntlProvider';
import { dismiss as dismissKeyboard, KeyboardScrollView, onHide } from '@/platform/keyboard';
import { useClose } from '@/platform/navigation';
import { flashMessage } from '@/shell/navigation/navigation';
import { FormattedText } from '@/ui/FormattedText';
import { ErrorText, type ShownError } from '@/ui/forms/ErrorText';
import { TextInputWithLocalizedPlaceholder } from '@/ui/forms/TextInputWithLocalizedPlaceholder';
import { formColumn } from '@/ui/layout/columns';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

const TOKEN_REQUIRED = { intl: { id: 'login_mfa.tokenReq', defaultMessage: 'Please enter an MFA token' } };

type MFAProps = { loginId: string; password: string };

/** Repeats a sign-in with the token that the server asked for. */
export function MFA({ loginId, password }: MFAProps) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const { signupButton, signupButtonText } = globalStylesWithTheme(theme);
  const field = useRef<TextInput>(null);
  const [token, setToken] = useState('');
  const [error, setError] = useState<ShownError | null>(null);
  const [isLoading, run] = useOneTask();
  const close = useClose();

  // A keyboard that the system closes leaves the focus behind.
  useEffect(() => {
    const listener = onHide(() => field.current?.blur());
    return () => listener.remove();
  }, []);

  const handleInput = (text: string) => {
    setToken(text);
    setError(null);
  };

  const signIn = async () => {
    const result = await dispatch(login(loginId, password, token));
    if (!result.error) return dispatch(openApp());
    close();
    const text = getLoginErrorMessage(intl, result.error);
    flashMessage(General.FEEDBACK_TYPES.ERROR, '', text, 'mobile.flash_message.oops');
  };

  const submit = () => {
    dismissKeyboard();
    if (token) void run(signIn);
    else setError(TOKEN_REQUIRED);
  };

  return (
    <KeyboardScrollView keyboardShouldPersistTaps="handled" style={style.screen} contentContainerStyle={style.page}>
      <ThemedStatusBar />
      <Image source={require('../../../assets/images/logo.png')} style={style.logo} />
      <FormattedText id="login_mfa.enterToken" style={style.header} />
      <ErrorText error={error} />
      <TextInputWithLocalizedPlaceholder
        ref={field}
        autoFocus
        value={token}
        onChangeText={handleInput}
        onSubmitEditing={submit}
        placeholder={{ id: 'login_mfa.token' }}
        placeholderTextColor={changeOpacity(theme.colors.textHighlighted, 0.6)}
        keyboardType="numeric"
        autoComplete="one-time-code"
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="go"
        underlineColorAndroid="transparent"
        style={style.input}
      />
      {isLoading ? (
        <ActivityIndicator animating size="small" color={theme.colors.textMuted} />
      ) : (
        <Touchable onPress={submit} style={signupButton}>
          <FormattedText id="mobile.components.select_server_view.proceed" style={signupButtonText} />
        </Touchable>
      )}
    </KeyboardScrollView>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  screen: { backgroundColor: colors.layoutTop },
  page: { ...formColumn, padding: 16, paddingTop: 40 },
  logo: { width: 72, height: 72, alignSelf: 'center' },
  header: { marginVertical: 24, textAlign: 'center', fontSize: 16, lineHeight: 22, color: colors.textHighlighted },
  input: {
    height: 54,
    marginTop: 8,
    marginBottom: 16,
    paddingHorizontal: 16,
    borderWidth: 1,
    borderColor: colors.layoutDivider,
    borderRadius: 8,
    outlineColor: colors.primaryMain,
    backgroundColor: colors.layoutBottom,
    fontFamily: 'Roboto',
    fontSize: 16,
    color: colors.textHighlighted,
  },
}));
