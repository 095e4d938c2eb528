import { getTypingText } from '@/composer/controls/TypingIndicator';
import {
  canSend,
  getMaxMessageLength,
  getReactionName,
  isSlashCommand,
  textContainsAtAllAtChannel,
} from '@/composer/send-rules';
import { createIntl } from '@/i18n/IntlProvider';
import type { DraftFile } from '@/store/state';

const file = (members: Partial<DraftFile> = {}): DraftFile => ({ clientId: 'a', localPath: '', name: 'a', ...members });

test.each<[string, boolean, string, DraftFile[], string?]>([
  ['a message', true, ' hello ', []],
  ['only blanks', false, '  \n', []],
  ['as long as allowed, blanks aside', true, ` ${'x'.repeat(10)} `, []],
  ['too long', false, 'x'.repeat(11), []],
  ['a file without words', true, '', [file()]],
  ['a file that is still loading', false, 'hello', [file(), file({ loading: true })]],
  ['a file while another upload runs', false, '', [file()], 'started'],
  ['words while another upload runs', true, 'hello', [], 'started'],
])('sending %s: %s', (_name, expected, text, files, uploadFileRequestStatus = 'success') => {
  expect(canSend({ text, files, maxMessageLength: 10, uploadFileRequestStatus })).toBe(expected);
});

test('what begins with a slash is a command, unless it stands between two or is a path', () => {
  const commands = ['/shrug', '/Away\nx', '/invite_people a@b.test', '/me a/b', '/хурал 10/12', '/c++ x', '/'];
  const messages = ['/Яаралтай/ Хурал', '/5 дугаар байр/ Хурал', '/home/anna/a.txt', '// later', ' /shrug'];
  expect([...commands, ...messages].filter(isSlashCommand)).toEqual(commands);
});

test.each([
  ['Look, @all', true],
  ['@Channel: lunch!', true],
  ['write to me@all.example', false],
  ['@allison and @channels', false],
  ['type `@all` here', false],
  ['``a ` @all``', false],
  ['`open @all', true],
  ['`code` then @all and `code`', true],
  ['```\n@all\n```', false],
  ['~~~ text\n@all\n~~~\ndone', false],
  ['~~~ text\n@all', true],
])('%j notifies everyone: %s', (text, expected) => {
  expect(textContainsAtAllAtChannel(text)).toBe(expected);
});

test('a message of many backticks is read quickly', () => {
  const start = Date.now();
  textContainsAtAllAtChannel(`${'` `` ``` '.repeat(3000)}@all`);
  expect(Date.now() - start).toBeLessThan(500);
});

test.each([
  ['+:smile:', 'smile'],
  ['+:smile: yes', ''],
  ['+::', ''],
])('%s is the reaction "%s"', (text, expected) => {
  expect(getReactionName(text)).toBe(expected);
});

test.each([
  ['16383', 16383],
  ['0', 4000],
  ['many', 4000],
  ['', 4000],
])('the server allows %s: %s characters', (MaxPostSize, expected) => {
  expect(getMaxMessageLength({ MaxPostSize })).toBe(expected);
});

test('names those who are writing', () => {
  const text = (...names: string[]) => getTypingText(createIntl('en'), names);
  expect([text(), text('a'), text('a', 'b', 'c')]).toEqual(['', 'a is typing...', 'a, b and c are typing...']);
});
