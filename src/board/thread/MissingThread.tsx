import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { type ActionError, isRefused } from '@/common/errors';
import { getTheme } from '@/entities/preferences/selectors';
import { FormattedText } from '@/ui/FormattedText';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { FailedNetworkAction } from '@/ui/placeholders/FailedNetworkAction';
import { Loading } from '@/ui/placeholders/Loading';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

type MissingThreadProps = { error?: ActionError; isDeleted: boolean; onRetry: () => void };

/** Stands in for comments, or a whole thread, that the store does not have yet, and tells why they do not come. */
export function MissingThread({ error, isDeleted, onRetry }: MissingThreadProps) {
  const theme = useSelector(getTheme);
  if (!isDeleted) {
    if (!error) return <Loading color={theme.colors.textMuted} />;
    if (!isRefused(error)) return <FailedNetworkAction onRetry={onRetry} theme={theme} />;
  }
  const style = getStyleSheet(theme);
  return (
    <View style={style.notice}>
      <AmbrellIcon name="trash-delete-2-regular" size={72} color={theme.colors.textMuted} />
      <FormattedText id="rhs_thread.rootPostDeletedMessage.body" style={style.text} />
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  notice: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 32 },
  text: { ...Typography.Mini, color: colors.textMuted, textAlign: 'center' },
}));
