import { Children, createContext, type ReactNode, useContext } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import { Text } from '@/platform/text';
import { restOfRow } from '@/ui/layout/columns';

/** What an item needs to know of its list. */
const ListContext = createContext({ ordered: false, bulletWidth: 15 });

export interface MarkdownListProps {
  ordered: boolean;
  start?: number;
  children: ReactNode;
}

export function getBulletWidth(ordered: boolean, start: number, count: number): number {
  return ordered ? 9 * String(start + count - 1).length + 7 : 15;
}

export function MarkdownList({ ordered, start = 1, children }: MarkdownListProps) {
  const bulletWidth = getBulletWidth(ordered, start, Children.count(children));
  return <ListContext.Provider value={{ ordered, bulletWidth }}>{children}</ListContext.Provider>;
}

export interface MarkdownListItemProps {
  index: number;
  /** How many lists the item stands in. */
  level: number;
  /** An item that goes on after a picture has no second bullet. */
  continue?: boolean;
  bulletStyle?: StyleProp<TextStyle>;
  children: ReactNode;
}

export function MarkdownListItem(props: MarkdownListItemProps) {
  const { index, level, continue: isContinued, bulletStyle, children } = props;
  const { ordered, bulletWidth } = useContext(ListContext);
  const sign = level % 2 === 0 ? '◦' : '•';
  const bullet = ordered ? `${index}.` : sign;
  return (
    <View style={styles.item}>
      <View style={[styles.bullet, { width: bulletWidth }]}>
        <Text style={bulletStyle}>{isContinued ? '' : bullet}</Text>
      </View>
      <View style={styles.content}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  item: { flexDirection: 'row', alignItems: 'flex-start' },
  bullet: { alignItems: 'flex-end', marginRight: 5 },
  content: restOfRow,
});
