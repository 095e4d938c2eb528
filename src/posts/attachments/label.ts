import { findEmoticon } from '@/markdown/parser/chat-inlines';

export type LabelEmoji = { name: string; literal: string };

const EMOJI = /:([\w+-]+):(?!\w)/y;
const ENDS_EMOTICON = /^[\s*_~?]?$/;

function findEmoji(message: string, position: number): LabelEmoji | null {
  EMOJI.lastIndex = position;
  const found = EMOJI.exec(message);
  if (found?.[1]) return { name: found[1], literal: found[0] };
  const emoticon = findEmoticon(message, position);
  return emoticon && ENDS_EMOTICON.test(message.charAt(position + emoticon.literal.length)) ? emoticon : null;
}

/** The words and emoji of a button's label. */
export function splitLabel(message: string): (string | LabelEmoji)[] {
  const pieces: (string | LabelEmoji)[] = [];
  let from = 0;
  let position = 0;
  while (position < message.length) {
    const emoji = findEmoji(message, position);
    if (emoji) {
      if (from < position) pieces.push(message.slice(from, position));
      pieces.push(emoji);
      from = position + emoji.literal.length;
    }
    position = emoji ? from : position + 1;
  }
  if (from < message.length) pieces.push(message.slice(from));
  return pieces;
}
