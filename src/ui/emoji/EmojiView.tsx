import type { StyleProp, TextStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { Client4 } from '@/client/client4';
import { BuiltInEmojis, emojiCharacters, getEmojiByName } from '@/common/emojis';
import { isMinimumServerVersion } from '@/common/versions';
import { getCustomEmojisByName } from '@/entities/emoji/selectors';
import { getConfig } from '@/entities/general/selectors';
import { getCurrentUserId } from '@/entities/users/base';
import { CachedImage } from '@/platform/image';
import { Text } from '@/platform/text';
import type { StoreState } from '@/store/state';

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
};

export function EmojiView({ emojiName, literal, textStyle, size, padding }: EmojiViewProps) {
  return null;
}
