import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';

type DialogFieldFrameProps = {
  label: string;
  mark?: 'required' | 'optional';
  helpText?: string;
  errorText?: string;
  children: ReactNode;
};

/** What every field has around it: its name, and below it what helps to fill it in and what is wrong. */
export function DialogField({ label, mark, helpText, errorText, children }: DialogFieldFrameProps) {
  const style = getStyleSheet(useSelector(getTheme));
  const intl = useIntl();
  return (
    <View style={style.field}>
      <Text style={style.label}>
        {label}
        {mark === 'required' && <Text style={style.asterisk}> *</Text>}
        {mark === 'optional' && (
          <Text style={style.optional}>{` ${intl.formatMessage({ id: 'channel_modal.optional' })}`}</Text>
        )}
      </Text>
      <View style={style.box}>{children}</View>
      {helpText ? <Text style={style.help}>{helpText}</Text> : null}
      {errorText ? (
        <Text accessibilityRole="alert" style={style.error}>
          {errorText}
        </Text>
      ) : null}
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors: { layoutTop, stateNegative, textHighlighted } }) => {
  const muted = changeOpacity(textHighlighted, 0.5);
  const line = changeOpacity(textHighlighted, 0.1);
  return {
    field: { marginTop: 15 },
    label: { marginHorizontal: 15, marginBottom: 10, fontSize: 14, color: textHighlighted },
    asterisk: { color: stateNegative },
    optional: { color: muted },
    box: { backgroundColor: layoutTop, borderTopWidth: 1, borderBottomWidth: 1, borderColor: line },
    help: { marginHorizontal: 15, marginTop: 10, fontSize: 12, color: muted },
    error: { marginHorizontal: 15, marginTop: 10, fontSize: 12, color: stateNegative },
  };
});
