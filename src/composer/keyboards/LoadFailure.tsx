import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { FormattedText } from '@/ui/FormattedText';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

/** Says on a keyboard that what belongs there could not be had. */
export function LoadFailure({ onRetry }: { onRetry: () => void }) {
  const style = getStyleSheet(useSelector(getTheme));
  return (
    <View style={style.box}>
      <FormattedText id="mobile.failed_network_action.title" style={style.text} />
      <Touchable onPress={onRetry} style={style.retry}>
        <FormattedText id="mobile.failed_network_action.retry" style={style.retryText} />
      </Touchable>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  box: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  text: { ...Typography.Mini, color: colors.textMuted },
  retry: { padding: 8 },
  retryText: { ...Typography.Mini, fontWeight: '700', color: colors.primaryMain },
}));
