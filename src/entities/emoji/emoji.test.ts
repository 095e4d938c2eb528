import { getEmojiImageUrl, parseNeededCustomEmojisFromText } from '@/entities/emoji/helpers';
import { getCustomEmojisByName, isKnownEmojiName } from '@/entities/emoji/selectors';
import { completeState } from '@/store/root-reducer';

const wave = { id: 'id1', name: 'wave' };

test.each<[string, string[]]>([
  [':one: and :two:', ['one', 'two']],
  [':one:two:', ['one']],
  [':one::one::wave::lost::sys:', ['one']],
  [':not this: :nor-тэр:', []],
])('%s names the emoji %j', (text, expected) => {
  const needed = parseNeededCustomEmojisFromText(text, new Set(['sys']), new Map([['wave', wave]]), new Set(['lost']));
  expect([...needed]).toEqual(expected);
});

test('custom emoji count only while the server has them switched on', () => {
  const emojis = { customEmoji: { id1: wave }, nonExistentEmoji: new Set(['lost']) };
  const on = completeState({ entities: { emojis, general: { config: { EnableCustomEmoji: 'true' } } } });
  const off = completeState({ entities: { emojis } });
  expect(getCustomEmojisByName(on).get('wave')).toBe(wave);
  const asked = ['wave', 'lost', 'vote_up', 'constructor'].filter((name) => !isKnownEmojiName(on, name));
  expect(asked).toEqual(['constructor']);
  expect(isKnownEmojiName(off, 'wave')).toBe(false);
});

test('a standard emoji without a file is found by its first name', () => {
  expect(getEmojiImageUrl({ aliases: ['smile', 'happy'] })).toMatch(/\/static\/emoji\/smile\.png$/);
  expect(getEmojiImageUrl(wave)).toMatch(/\/emoji\/id1\/image$/);
});
