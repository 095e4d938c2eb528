import { memo } from 'react';
import type { Theme } from '@/entities/preferences/theme';
import { Text } from '@/platform/text';
import { EmojiView } from '@/ui/emoji/EmojiView';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

export type ReactionChipProps = {
  emojiName: string;
  count: number;
  /** The user is among those who chose it. */
  highlight: boolean;
  theme: Theme;
  onPress: (emojiName: string, highlight: boolean) => void;
  onLongPress: () => void;
};

const LONG_PRESS = 350;

/** One emoji under a post, with the number of people who chose it. */
export const ReactionChip = memo(function ReactionChip(props: ReactionChipProps) {
  const { emojiName, count, highlight, theme, onPress, onLongPress } = props;
  const style = getStyleSheet(theme);
  return (
    <Touchable
      testID={`reaction-${emojiName}`}
      accessibilityLabel={`${emojiName} ${count}`}
      aria-pressed={highlight}
      delayLongPress={LONG_PRESS}
      onPress={() => onPress(emojiName, highlight)}
      onLongPress={onLongPress}
      style={[style.chip, highlight && style.highlight]}
    >
      <EmojiView emojiName={emojiName} size={14} padding={5} textStyle={style.emoji} isBlock />
      <Text style={[style.count, highlight && style.ownCount]}>{count}</Text>
    </Touchable>
  );
});

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  chip: {
    alignItems: 'center',
    backgroundColor: colors.layoutTop,
    borderRadius: 2,
    flexDirection: 'row',
    height: 32,
    marginBottom: 8,
    marginRight: 8,
    paddingHorizontal: 8,
  },
  highlight: { backgroundColor: colors.stateInfo },
  emoji: { color: '#000', fontWeight: 'bold' },
  count: { color: colors.textMuted, fontSize: 14, fontWeight: 'bold', lineHeight: 18, marginLeft: 3 },
  // The usual grey cannot be seen on the colour of an own reaction.
  ownCount: { color: '#000' },
}));
