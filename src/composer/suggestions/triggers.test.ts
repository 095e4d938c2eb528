import {
  AT_MENTION_REGEX,
  CHANNEL_MENTION_REGEX,
  CHANNEL_MENTION_SEARCH_REGEX,
  complete,
  EMOJI_REPLACED_REGEX,
  getMatchTermForAtMention,
  getMatchTermForChannelMention,
  getMatchTermForCommand,
  getMatchTermForEmoji,
} from '@/composer/suggestions/triggers';

test.each([
  ['@', { at: '' }],
  ['hi @JO', { at: 'jo' }],
  ['mail a@b', {}],
  ['@jo ', {}],
  ['@jo~to', { at: 'jo~to' }],
  ['see ~Book cl', { channel: 'book cl' }],
  ['~~gone', {}],
  [':smi', { emoji: 'smi' }],
  ['+:thu', { emoji: 'thu' }],
  ['10:30', {}],
  ['a:b', {}],
  ['/', { command: '' }],
  ['/away now', {}],
  ['hello /away', {}],
])('"%s" is the beginning of the right names', (text, expected) => {
  const found = {
    at: getMatchTermForAtMention(text, false),
    channel: getMatchTermForChannelMention(text, false),
    emoji: getMatchTermForEmoji(text),
    command: getMatchTermForCommand(text),
  };
  expect(Object.fromEntries(Object.entries(found).filter(([, term]) => term !== null))).toEqual(expected);
});

test.each([
  ['from:Jo', 'jo', null],
  ['cats in: to', null, 'to'],
  ['@jo', null, null],
])('a search reads its own flags in "%s"', (text, person, channel) => {
  expect([getMatchTermForAtMention(text, true), getMatchTermForChannelMention(text, true)]).toEqual([person, channel]);
});

test.each([
  ['hi @jo there', 6, AT_MENTION_REGEX, '@john ', 'hi @john  there'],
  ['~m', 2, CHANNEL_MENTION_REGEX, "~$&money$' ", "~$&money$' "],
  ['👍 :fam', 7, EMOJI_REPLACED_REGEX, '👨‍👩‍👧', '👍 👨‍👩‍👧'],
  ['in:to x', 5, CHANNEL_MENTION_SEARCH_REGEX, 'in: town ', 'in: town  x'],
])('completes "%s" at %i', (value, cursor, pattern, written, expected) => {
  expect(complete(value, cursor, pattern, written)).toBe(expected);
});
