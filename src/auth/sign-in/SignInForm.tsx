import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { LoginHeader } from '@/auth/sign-in/LoginHeader';
import { useServerSettings } from '@/auth/sign-in/useServerSettings';
import { SocialLoginRow } from '@/auth/social/SocialLoginRow';
import { getTheme } from '@/entities/preferences/selectors';
import type { MessageId } from '@/i18n/formatter';
import { KeyboardScrollView } from '@/platform/keyboard';
import { isLandscape } from '@/shell/device/device';
import { FormattedText } from '@/ui/FormattedText';
import { BackgroundContainer } from '@/ui/forms/BackgroundContainer';
import { formColumn } from '@/ui/layout/columns';
import { paddingHorizontal } from '@/ui/layout/insets';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';
import { Touchable } from '@/ui/touch/Touchable';

type SignInFormProps = {
  titleId: MessageId;
  /** The link to the other form. */
  otherId: MessageId;
  onOther: () => void;
  /** Fades the form while the server is asked. */
  busy: boolean;
  backgroundColor?: string;
  /** The navigation's own bar has the way back then. */
  hasTopBar?: boolean;
  children: ReactNode;
};

/** The page that signing in and signing up share. A tap beside the fields takes the focus from them. */
export function SignInForm({ titleId, otherId, onOther, busy, backgroundColor, hasTopBar, children }: SignInFormProps) {
  const styles = globalStylesWithTheme(useSelector(getTheme));
  const inset = paddingHorizontal(useSelector(isLandscape));
  useServerSettings();
  return (
    <BackgroundContainer backgroundColor={backgroundColor}>
      <ThemedStatusBar />
      <KeyboardScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[own.page, inset, busy && own.busy]}
      >
        <LoginHeader
          canGoBack={!hasTopBar}
          rightButton={
            <Touchable accessibilityRole="link" onPress={onOther}>
              <FormattedText id={otherId} style={styles.textBoldButtonSecondary} />
            </Touchable>
          }
        />
        <FormattedText id={titleId} accessibilityRole="header" style={[styles.headerV3, own.title]} />
        {children}
        <View style={own.aligned}>
          <SocialLoginRow />
        </View>
      </KeyboardScrollView>
    </BackgroundContainer>
  );
}

const own = StyleSheet.create({
  page: { ...formColumn, paddingHorizontal: 8, paddingBottom: 24 },
  busy: { opacity: 0.6 },
  title: { marginVertical: 16, marginHorizontal: 8 },
  // The fields keep this room round themselves.
  aligned: { marginHorizontal: 8 },
});
