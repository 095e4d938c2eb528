import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { AppIcon } from '@/ui/icons/AppIcon';
import { paddingLeft } from '@/ui/layout/insets';
import { ConditionalTouchable } from '@/ui/touch/ConditionalTouchable';

export type SelectableRowProps = {
  onPress?: () => void;
  enabled?: boolean;
  /** Shows a circle that tells whether the row is selected. */
  selectable?: boolean;
  selected?: boolean;
  isLandscape?: boolean;
  children: ReactNode;
};

export function SelectableRow({
  onPress,
  enabled = true,
  selectable = false,
  selected = false,
  isLandscape = false,
  children,
}: SelectableRowProps) {
  return (
    <ConditionalTouchable
      touchable={enabled && Boolean(onPress)}
      onPress={onPress}
      accessibilityRole={selectable ? 'checkbox' : 'button'}
      aria-checked={selectable ? selected : undefined}
      style={styles.touchable}
    >
      <View style={[styles.row, paddingLeft(isLandscape)]}>
        {selectable ? (
          <View style={styles.selector}>
            <View style={[styles.circle, selected && styles.selected, !enabled && styles.disabled]}>
              {selected ? <AppIcon type="fontawesome" name="check" size={16} style={styles.check} /> : null}
            </View>
          </View>
        ) : null}
        <View style={styles.children}>{children}</View>
      </View>
    </ConditionalTouchable>
  );
}

export const ROW_HEIGHT = 65;

const styles = StyleSheet.create({
  touchable: { flex: 1, overflow: 'hidden' },
  row: { flexDirection: 'row', width: '100%', height: ROW_HEIGHT, alignItems: 'center' },
  selector: { height: 50, paddingRight: 10, alignItems: 'center', justifyContent: 'center' },
  circle: {
    width: 28,
    height: 28,
    borderRadius: 14,
    borderWidth: 1,
    borderColor: '#888',
    alignItems: 'center',
    justifyContent: 'center',
  },
  selected: { backgroundColor: '#378FD2', borderWidth: 0 },
  disabled: { backgroundColor: '#888' },
  check: { color: '#fff' },
  children: { flex: 1, flexDirection: 'row' },
});
