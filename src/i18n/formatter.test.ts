import { formatMessage, formatPieces } from './formatter';
import { pluralCategory } from './plurals';

const messages = {
  plain: 'Write to {name}',
  quoted: "We will check this post for '{reason}' ",
  lines: '+{count, number} more {count, plural, one {line} other {lines}}',
  broken: 'Hello {name',
  empty: '',
};
const source = { locale: 'en', messages, defaults: { plain: 'Write in English to {name}' } };

test.each([
  ['plain', undefined, undefined, 'Write to {name}'],
  ['plain', undefined, {}, 'Write to {name}'],
  ['plain', 'Default {other}', { name: 'Anna', unused: 1 }, 'Write to Anna'],
  ['plain', 'Default {other}', { other: 'Bat' }, 'Default Bat'],
  ['plain', 'Default {third}', { other: 'Bat' }, 'Write to {name}'],
  ['quoted', undefined, { reason: 'Spam' }, "We will check this post for 'Spam' "],
  ['lines', undefined, { count: 1 }, '+1 more line'],
  ['lines', undefined, { count: 1200 }, '+1,200 more lines'],
  ['broken', 'Hi {name}', { name: 'Anna' }, 'Hi Anna'],
  ['broken', undefined, { name: 'Anna' }, 'Hello {name'],
  ['empty', 'Default', undefined, 'Default'],
  ['absent', 'Default {name}', undefined, 'Default {name}'],
  ['absent', 'Default {name}', { name: 'Anna' }, 'Default Anna'],
  ['constructor', undefined, { name: 'Anna' }, 'constructor'],
])('shows %s with default %j and values %j', (id, defaultMessage, values, shown) => {
  expect(formatMessage(source, { id, defaultMessage }, values)).toBe(shown);
});

test('keeps objects in their places between the text', () => {
  const link = { link: true };
  const pieces = (text: string, values: Record<string, string | number | object>) =>
    formatPieces({ locale: 'en', messages: { text } }, { id: 'text' }, values);
  expect(pieces('{link} and {count, number} more', { link, count: 2 })).toEqual([link, ' and 2 more']);
  expect(pieces('{link}', { link })).toEqual([link]);
});

test('our own plural rules agree with the engine on one and other', () => {
  for (const locale of [
    'en',
    'mn',
    'ja',
    'de',
    'es',
    'fr',
    'it',
    'ko',
    'nl',
    'pl',
    'pt-BR',
    'ro',
    'ru',
    'tr',
    'uk',
    'zh-CN',
  ]) {
    const rules = new Intl.PluralRules(locale);
    for (const count of [0, 1, 2, 5, 11, 12, 21, 22, 101]) {
      const expected = rules.select(count) === 'one' ? 'one' : 'other';
      expect(`${locale} ${count} ${pluralCategory(locale, count)}`).toBe(`${locale} ${count} ${expected}`);
    }
  }
});
