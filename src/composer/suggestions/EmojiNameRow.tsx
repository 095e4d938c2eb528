import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { RowTexts } from '@/composer/suggestions/RowTexts';
import { EmojiView } from '@/ui/emoji/EmojiView';

export const EMOJI_ROW_HEIGHT = 40;

/** An emoji with its name. */
export const EmojiNameRow = memo(function EmojiNameRow({ id }: { id: string }) {
  return (
    <RowTexts picture={<EmojiView emojiName={id} size={20} isBlock textStyle={styles.emoji} />} name={`:${id}:`} />
  );
});

const styles = StyleSheet.create({ emoji: { width: 24, flexShrink: 0, textAlign: 'center', color: '#000' } });
