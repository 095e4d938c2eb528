import { getEmojiByName } from '@/common/emojis';
import type { Node } from '@/markdown/parser/node';
import { Parser } from '@/markdown/parser/parser';
import { combineTextNodes } from '@/markdown/rewrite/text';

/** So many stand beside each other when they are large. */
const MAX_LARGE = 6;

// Most messages have a word and need no closer look.
const HAS_WORD = /(?:^|\s)[\p{L}\d]{2}/u;
const CHARACTERS =
  /(?:[#*\d]\uFE0F?\u20E3|\p{Regional_Indicator}{2}|\p{Extended_Pictographic}(?:[\u{1F3FB}-\u{1F3FF}\uFE0F\u20E3\u{E0020}-\u{E007F}]|\u200D\p{Extended_Pictographic})*)/gu;

const NONE = { isEmojiOnly: false, shouldRenderJumboEmoji: false };

/** Quick, and never false for a message of emoji. */
export const mayHaveEmojisOnly = (message: string): boolean => message.trim() !== '' && !HAS_WORD.test(message);

/** Whether a message holds nothing but emoji, and so few that they can be large. */
export function hasEmojisOnly(message: string, customEmojis: ReadonlyMap<string, unknown>) {
  if (!mayHaveEmojisOnly(message)) return NONE;
  let count = 0;
  const readAll = (parent: Node): boolean => {
    for (let node = parent.firstChild; node; node = node.next) {
      if (node.type === 'emoji') {
        const name = node.emojiName ?? '';
        if (!getEmojiByName(name) && !customEmojis.has(name)) return false;
        count += 1;
      } else if (node.type === 'text') {
        count += node.literal.match(CHARACTERS)?.length ?? 0;
        if (node.literal.replace(CHARACTERS, '').trim()) return false;
      } else if (node.type === 'paragraph') {
        if (!readAll(node)) return false;
      } else if (node.type !== 'softbreak' && node.type !== 'linebreak') {
        return false;
      }
    }
    return true;
  };
  const isEmojiOnly = readAll(combineTextNodes(new Parser().parse(message))) && count > 0;
  return { isEmojiOnly, shouldRenderJumboEmoji: isEmojiOnly && count <= MAX_LARGE };
}
