import type { InlineParser } from '@/markdown/parser/inline-parser';
import { Node, type NodeType } from '@/markdown/parser/node';
import { isAsciiDigit, isLetter, isWordCharacter } from '@/markdown/parser/text';

const reAtMention = /@([a-z][a-z0-9._-]*)/iy;
const reChannelLink = /~([a-z0-9_-]+)/iy;
const reEmoji = /:[a-z0-9_\-+]+:(?!\w|\/\/)/iy;

/** In the order in which they are tried. */
const emoticons: [name: string, pattern: string][] = [
  ['slightly_smiling_face', ':-?\\)'],
  ['wink', ';-?\\)'],
  ['open_mouth', ':o'],
  ['scream', ':-o'],
  ['smirk', ':-?\\]'],
  ['smile', ':-?d'],
  ['stuck_out_tongue_closed_eyes', 'x-d'],
  ['stuck_out_tongue', ':-?p'],
  ['rage', ':-?[[@]'],
  // None where a bracket holds words, as in "Нэр:(заавал)", unless it ends with another face.
  ['slightly_frowning_face', ':-?\\((?![\\u00c0-\\u04ff](?:[^()]*[^():;-])?\\))'],
  ['cry', ":[`'’]-?\\("],
  ['confused', ':-?/'],
  ['confounded', ':-?s'],
  ['neutral_face', ':-?\\|'],
  ['flushed', ':-?\\$'],
  ['mask', ':-x'],
  ['heart', '(?:<|&lt;)3'],
  ['broken_heart', '(?:<|&lt;)/3'],
];
const reEmoticon = new RegExp(`(?:${emoticons.map(([, pattern]) => `(${pattern})`).join('|')})(?!\\w)`, 'iy');

/** Whether a construct that stands by itself may begin at the position. */
export function isWordStart(parser: InlineParser, alsoAfter = ''): boolean {
  const { subject, pos } = parser;
  return !isWordCharacter(subject.charCodeAt(pos - 1)) || alsoAfter.includes(subject.charAt(pos - 1));
}

export function appendWithText(parser: InlineParser, block: Node, type: NodeType, text: string): Node {
  const node = new Node(type);
  parser.appendText(node, text);
  block.appendChild(node);
  return node;
}

export function parseAtMention(parser: InlineParser, block: Node): boolean {
  const mention = !parser.brackets && isWordStart(parser) && parser.match(reAtMention);
  if (!mention) return false;
  appendWithText(parser, block, 'at_mention', mention).mentionName = mention.slice(1);
  return true;
}

export function parseChannelLink(parser: InlineParser, block: Node): boolean {
  const link = !parser.brackets && isWordStart(parser) && parser.match(reChannelLink);
  if (!link) return false;
  appendWithText(parser, block, 'channel_link', link).channelName = link.slice(1);
  return true;
}

function appendEmoji(parser: InlineParser, block: Node, name: string, literal: string) {
  const emoji = appendWithText(parser, block, 'emoji', literal);
  emoji.emojiName = name;
  emoji.literal = literal;
}

export function parseEmoji(parser: InlineParser, block: Node): boolean {
  const literal = isWordStart(parser) && parser.match(reEmoji);
  if (!literal) return false;
  appendEmoji(parser, block, literal.slice(1, -1), literal);
  return true;
}

/** The emoticon that stands at a position, and the name of its emoji. */
export function findEmoticon(text: string, position: number): { literal: string; name: string } | null {
  reEmoticon.lastIndex = position;
  const found = reEmoticon.exec(text);
  const name = found && emoticons[found.indexOf(found[0], 1) - 1]?.[0];
  return found && name ? { literal: found[0], name } : null;
}

/** "Хэмжээ:S, M" tells a size. ":D" right behind a word is meant as a face. */
const reLetterBehindWord = /^[\u0400-\u04ff]:[so]$/i;

export function parseEmoticon(parser: InlineParser, block: Node): boolean {
  const { subject, pos } = parser;
  const found = isWordStart(parser) && findEmoticon(subject, pos);
  if (!found || reLetterBehindWord.test(subject.charAt(pos - 1) + found.literal)) return false;
  parser.pos += found.literal.length;
  appendEmoji(parser, block, found.name, found.literal);
  return true;
}

export function parseHashtag(parser: InlineParser, block: Node): boolean {
  const { subject, pos } = parser;
  if (parser.brackets || !isWordStart(parser, '*_~') || !isLetter(subject.codePointAt(pos + 1) ?? 0)) return false;
  let position = pos + 1;
  // A tag ends with its last letter or digit.
  let end = position;
  for (;;) {
    const code = subject.codePointAt(position) ?? 0;
    const width = code > 0xffff ? 2 : 1;
    if (isLetter(code) || isAsciiDigit(code)) {
      end = position + width;
    } else if (code !== 45 && code !== 46 && code !== 95) {
      break;
    }
    position += width;
  }
  const tag = subject.slice(pos + 1, end);
  if (tag.length < Math.max(2, parser.options.minimumHashtagLength ?? 3)) return false;
  parser.pos = end;
  appendWithText(parser, block, 'hashtag', `#${tag}`).hashtag = tag;
  return true;
}
