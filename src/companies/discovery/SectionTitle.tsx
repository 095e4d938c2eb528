import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import type { MessageDescriptor } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';

/** The title over a group of companies, topics or posts. */
export function SectionTitle(message: MessageDescriptor) {
  const theme = useSelector(getTheme);
  const { sectionLabel } = globalStylesWithTheme(theme);
  const room = { paddingHorizontal: 16, paddingTop: 24, paddingBottom: 8, backgroundColor: theme.colors.layoutTop };
  return (
    <Text accessibilityRole="header" style={[sectionLabel, room]}>
      {useIntl().formatMessage(message).toUpperCase()}
    </Text>
  );
}
