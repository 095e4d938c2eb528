import { memo, useMemo } from 'react';
import { type StyleProp, type TextStyle, View } from 'react-native';
import { Parser } from '@/markdown/parser/parser';
import { appendEnding, combineTextNodes } from '@/markdown/rewrite/text';
import { EditedIndicator } from '@/markdown/view/EditedIndicator';
import { MarkdownRenderer } from '@/markdown/view/MarkdownRenderer';
import { styles } from '@/markdown/view/node-renderers';
import { Text } from '@/platform/text';
import { EmojiView } from '@/ui/emoji/EmojiView';

const JUMBO = { fontSize: 40, lineHeight: 50 };

export interface MarkdownEmojiProps {
  value: string;
  shouldRenderJumboEmoji: boolean;
  baseTextStyle?: StyleProp<TextStyle>;
  isEdited?: boolean;
}

/** A message of nothing but emoji. */
export const MarkdownEmoji = memo(function MarkdownEmoji(props: MarkdownEmojiProps) {
  const { value, shouldRenderJumboEmoji, baseTextStyle, isEdited } = props;
  const document = useMemo(() => {
    // An emoji such as a key cap begins with a sign at which the parser cuts.
    const parsed = combineTextNodes(new Parser().parse(value));
    return isEdited ? appendEnding(parsed, 'edited_indicator') : parsed;
  }, [value, isEdited]);

  const style = shouldRenderJumboEmoji ? [baseTextStyle, JUMBO] : baseTextStyle;
  const renderer = new MarkdownRenderer({
    renderers: {
      text: ({ literal }) => <Text style={style}>{literal}</Text>,
      emoji: ({ emojiName, literal }) => (
        <EmojiView emojiName={emojiName} literal={literal} textStyle={style} isBlock />
      ),
      paragraph: ({ children }) => <View style={[styles.block, { alignItems: 'center' }]}>{children}</View>,
      editedIndicator: ({ context }) => <EditedIndicator context={context} style={baseTextStyle} />,
    },
  });
  return renderer.render(document);
});
