import { StyleSheet } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { FormattedText } from '@/ui/FormattedText';
import { Typography } from '@/ui/styles/global-styles';

/** Says in place of pictures to choose from that there are none. */
export function NothingFound() {
  const { textMuted } = useSelector(getTheme).colors;
  return <FormattedText id="mobile.search.no_results" style={[styles.text, { color: textMuted }]} />;
}

const styles = StyleSheet.create({
  text: { ...Typography.Mini, flex: 1, textAlign: 'center', textAlignVertical: 'center', paddingTop: 40 },
});
