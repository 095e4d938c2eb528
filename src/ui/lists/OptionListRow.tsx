import { StyleSheet } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { Text } from '@/platform/text';
import type { RowProps } from '@/ui/lists/PagedList';
import { SelectableRow } from '@/ui/lists/SelectableRow';

export type Option = { text: string; value: string };

export function OptionListRow<T extends Option>({ item, onPress, ...row }: Omit<RowProps<T>, 'id'>) {
  const { textHighlighted } = useSelector(getTheme).colors;
  return (
    <SelectableRow {...row} onPress={() => onPress?.(item.value, item)}>
      <Text style={[styles.text, { color: textHighlighted }]}>{item.text}</Text>
    </SelectableRow>
  );
}

const styles = StyleSheet.create({ text: { fontSize: 15, marginLeft: 10 } });
