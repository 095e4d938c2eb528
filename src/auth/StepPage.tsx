import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import type { MessageId } from '@/i18n/formatter';
import { KeyboardScrollView } from '@/platform/keyboard';
import { FormattedText, type FormattedTextProps } from '@/ui/FormattedText';
import { BackgroundContainer } from '@/ui/forms/BackgroundContainer';
import { StepProgressBar } from '@/ui/forms/StepProgressBar';
import { formColumn } from '@/ui/layout/columns';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { GlobalStyles, globalStylesWithTheme } from '@/ui/styles/global-styles';

type StepPageProps = {
  /** How far the person has come in joining, counted from 0. */
  step?: number;
  titleId: MessageId;
  descriptionId?: MessageId;
  /** Fill the placeholders of both texts. */
  values?: FormattedTextProps['values'];
  /** Fades the form while the server is asked. */
  busy: boolean;
  button: ReactNode;
  children: ReactNode;
};

/** One question on a page: what it is about on top, the way on at the bottom. */
export function StepPage({ step, titleId, descriptionId, values, busy, button, children }: StepPageProps) {
  const { headerV3, subheaderV2 } = globalStylesWithTheme(useSelector(getTheme));
  return (
    <BackgroundContainer>
      <ThemedStatusBar />
      <KeyboardScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
        <View style={busy && styles.busy}>
          <FormattedText id={titleId} values={values} accessibilityRole="header" style={[headerV3, styles.text]} />
          {descriptionId && <FormattedText id={descriptionId} values={values} style={[subheaderV2, styles.text]} />}
          {children}
        </View>
        <View style={[GlobalStyles.bottomButtonContainer, styles.button]}>{button}</View>
      </KeyboardScrollView>
      {step === undefined ? null : <StepProgressBar current={step} />}
    </BackgroundContainer>
  );
}

const styles = StyleSheet.create({
  page: { ...formColumn, flexGrow: 1, justifyContent: 'space-between', padding: 8 },
  text: { margin: 8 },
  busy: { opacity: 0.6 },
  button: { marginTop: 16 },
});
