import { getFieldRows } from '@/posts/attachments/fields';
import { splitLabel } from '@/posts/attachments/label';
import { readAttachments } from '@/posts/attachments/read';

const field = (short: boolean) => ({ title: '', value: '', short });

test.each([
  [
    [true, true, true],
    [2, 1],
  ],
  [
    [false, true, true],
    [1, 2],
  ],
  [
    [true, false, true],
    [1, 1, 1],
  ],
])('fields that are short as %j stand %j to a row', (short, expected) => {
  expect(getFieldRows(short.map(field)).map(({ length }) => length)).toEqual(expected);
});

test.each([
  ['Ship it :rocket:', ['Ship it ', 'rocket']],
  [':smile:me', [':smile:me']],
  ['Fine :-) or <3?', ['Fine ', 'slightly_smiling_face', ' or ', 'heart', '?']],
  ['at 12:30', ['at 12:30']],
])('the label %s is made of %j', (label, expected) => {
  expect(splitLabel(label).map((piece) => (typeof piece === 'string' ? piece : piece.name))).toEqual(expected);
});

test('what an integration has written wrongly is left out', () => {
  const actions = [{ id: 'a', name: 'A', cookie: 1 }, { id: 'b' }, null, { name: 'C' }];
  const [attachment, ...others] = readAttachments({ attachments: [{ title: 5, fields: 'none', actions }, 'text'] });
  expect(others).toEqual([]);
  expect(attachment).toMatchObject({ title: '5', text: '', fields: [], actions: [{ id: 'a', cookie: '1' }] });
  expect(readAttachments({ attachments: { title: 'no list' } })).toEqual([]);
});
