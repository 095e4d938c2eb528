import { View } from 'react-native';
import { useSelector } from 'react-redux';
import type { ActionError } from '@/common/errors';
import { getTheme } from '@/entities/preferences/selectors';
import { getErrorText } from '@/i18n/errors';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { FormattedText } from '@/ui/FormattedText';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

type LoadFailureProps = { error?: Partial<Pick<ActionError, 'intl' | 'message'>>; onRetry: () => void };

/** Says on a keyboard that what belongs there could not be had. */
export function LoadFailure({ error, onRetry }: LoadFailureProps) {
  const intl = useIntl();
  const style = getStyleSheet(useSelector(getTheme));
  return (
    <View style={style.box}>
      <Text style={style.text}>{getErrorText(intl, error)}</Text>
      <Touchable onPress={onRetry} style={style.retry}>
        <FormattedText id="mobile.failed_network_action.retry" style={style.retryText} />
      </Touchable>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  box: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  text: { ...Typography.Mini, color: colors.textMuted, textAlign: 'center', paddingHorizontal: 24 },
  retry: { padding: 8 },
  retryText: { ...Typography.Mini, fontWeight: '700', color: colors.primaryMain },
}));
