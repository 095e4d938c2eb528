import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { EmojiView } from '@/ui/emoji/EmojiView';
import { Touchable } from '@/ui/touch/Touchable';

/** Room around an emoji in its slot. */
const SLOT_MARGIN = 7;

export type EmojiRowProps = {
  emojiGutter: number;
  emojiSize: number;
  /** An empty slot keeps the columns aligned. */
  items: readonly ({ name: string } | null | undefined)[];
  onEmojiPress: (emojiName: string) => void;
};

function Row({ emojiGutter, emojiSize, items, onEmojiPress }: EmojiRowProps) {
  const edge = emojiSize + SLOT_MARGIN;
  return (
    <View style={[styles.row, { marginVertical: emojiGutter }]}>
      {items.map((item, index) => {
        const slot = [
          styles.slot,
          {
            width: edge,
            height: edge,
            marginLeft: index === 0 ? 0 : emojiGutter,
            marginRight: index > 0 && index === items.length - 1 ? 0 : emojiGutter,
          },
        ];
        if (!item) return <View key={index} style={slot} />;
        const { name } = item;
        return (
          <Touchable key={name} accessibilityLabel={name} onPress={() => onEmojiPress(name)} style={slot}>
            <EmojiView emojiName={name} size={emojiSize} textStyle={styles.emoji} />
          </Touchable>
        );
      })}
    </View>
  );
}

/** One row of the emoji picker. The picker has thousands of emoji, so only other items draw it anew. */
export const EmojiRow = memo(
  Row,
  (before, now) =>
    before.items.length === now.items.length && before.items.every((item, index) => item === now.items[index]),
);

const styles = StyleSheet.create({
  row: { alignSelf: 'stretch', flexDirection: 'row', justifyContent: 'space-between' },
  slot: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  emoji: { color: '#000', fontWeight: 'bold' },
});
