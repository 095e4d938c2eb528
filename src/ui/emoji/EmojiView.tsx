import { useState } from 'react';
import { type StyleProp, StyleSheet, type TextStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { Client4 } from '@/client/client4';
import { BuiltInEmojis, EmojiIndicesByAlias, emojiCharacters, getEmojiByName } from '@/common/emojis';
import { setSystemEmojis } from '@/entities/emoji/helpers';
import { getCustomEmojisByName } from '@/entities/emoji/selectors';
import { CachedImage } from '@/platform/image';
import { Text } from '@/platform/text';
import type { StoreState } from '@/store/state';

// The table of standard emoji is too large for the start of the app. Once it is here, the server is not asked for them.
setSystemEmojis(EmojiIndicesByAlias.keys());

const TEXT_SIZE = 16;
/** An emoji is wider than the font size says. */
const CHARACTER_WIDTH = 1.2;

export type EmojiViewProps = {
  /** Without colons. */
  emojiName: string;
  /** What stood in the message; shown when there is no such emoji. */
  literal?: string;
  /** Of the surrounding text. */
  textStyle?: StyleProp<TextStyle>;
  /** As large as the surrounding text when left out. */
  size?: number;
  padding?: number;
  /** Stands beside texts, not within one. */
  isBlock?: boolean;
};

/** One emoji by its name, also within a text. */
export function EmojiView({
  emojiName,
  literal = `:${emojiName}:`,
  textStyle,
  size,
  padding,
  isBlock,
}: EmojiViewProps) {
  const customId = useSelector((state: StoreState) => getCustomEmojisByName(state).get(emojiName)?.id);
  const [failedUrl, setFailedUrl] = useState('');
  const standard = getEmojiByName(emojiName);

  let imageUrl = '';
  if (standard) imageUrl = BuiltInEmojis.has(emojiName) ? Client4.getSystemEmojiImageUrl(standard.filename) : '';
  else if (customId) imageUrl = Client4.getCustomEmojiImageUrl(customId);

  if (imageUrl && imageUrl !== failedUrl) {
    // In a text the picture stands on the line, and letters reach below it.
    const edge = size ?? (StyleSheet.flatten(textStyle)?.fontSize ?? TEXT_SIZE) * CHARACTER_WIDTH;
    return (
      <CachedImage
        source={{ uri: imageUrl }}
        resizeMode="contain"
        accessibilityLabel={literal}
        onError={() => setFailedUrl(imageUrl)}
        style={[
          { width: edge, height: edge, margin: padding },
          !size && !isBlock && { transform: [{ translateY: edge / 6 }] },
        ]}
      />
    );
  }
  if (!standard || imageUrl) return <Text style={textStyle}>{literal}</Text>;
  const fontSize = size && size / CHARACTER_WIDTH;
  return (
    <Text style={[textStyle, { padding }, fontSize ? { fontSize, lineHeight: size } : null]}>
      {emojiCharacters(standard.filename)}
    </Text>
  );
}
