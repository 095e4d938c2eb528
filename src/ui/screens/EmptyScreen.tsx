import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { useScreen } from '@/platform/navigation';
import { Text } from '@/platform/text';
import { dismissModal } from '@/shell/navigation/navigation';

function EmptyScreen({ name }: { name: string }) {
  const { colors } = useSelector(getTheme);
  // Some screens are asked before they are left.
  useScreen({ navigationButtonPressed: ({ buttonId }) => buttonId === 'backPress' && void dismissModal() });
  return (
    <View style={[styles.screen, { backgroundColor: colors.layoutBottom }]}>
      <Text style={{ color: colors.textMuted }}>{name}</Text>
    </View>
  );
}

/** Stands in for a screen that is still to be built, and says which. */
export const emptyScreen = (name: string) => () => <EmptyScreen name={name} />;

const styles = StyleSheet.create({ screen: { flex: 1, alignItems: 'center', justifyContent: 'center' } });
