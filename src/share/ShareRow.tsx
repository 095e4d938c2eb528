import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { usePreventDoubleTap } from '@/common/timing';
import { Text } from '@/platform/text';
import { colors } from '@/share/theme';
import { AppIcon } from '@/ui/icons/AppIcon';
import { Typography } from '@/ui/styles/global-styles';
import { Touchable } from '@/ui/touch/Touchable';

export type ShareRowProps = {
  icon: ReactNode;
  name: string;
  isChosen: boolean;
  onPress: () => void;
};

/** A team or channel that can be chosen. */
export function ShareRow({ icon, name, isChosen, onPress }: ShareRowProps) {
  const press = usePreventDoubleTap(onPress);
  return (
    <Touchable
      testID="share-row"
      accessibilityRole="radio"
      accessibilityLabel={name}
      aria-checked={isChosen}
      onPress={press}
      style={styles.row}
    >
      <View style={styles.icon}>{icon}</View>
      <Text numberOfLines={1} style={styles.name}>
        {name}
      </Text>
      {isChosen && <AppIcon type="ion" name="md-checkmark" size={20} style={styles.check} />}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 45,
    paddingHorizontal: 16,
    borderBottomWidth: 1,
    borderBottomColor: colors.layoutDivider,
  },
  icon: { minWidth: 16, alignItems: 'center', marginRight: 12 },
  name: { ...Typography.Small, flex: 1, color: colors.textHighlighted },
  check: { color: colors.stateInfo },
});
