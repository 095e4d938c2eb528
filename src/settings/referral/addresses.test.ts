import { completeAddresses, readAddresses } from '@/settings/referral/addresses';

test.each([
  ['the first letter of the domain', 'ben@', 'ben@t', 'ben@tarnvik.example'],
  ['another letter', 'ben@', 'ben@q', 'ben@q'],
  ['the same letter elsewhere', 'ben', 'bent', 'bent'],
  ['a blank after an address', 'ben@a.example', 'ben@a.example ', 'ben@a.example, '],
  ['a second blank', 'ben@a.example, ', 'ben@a.example,  ', 'ben@a.example,  '],
  ['the last letter deleted', 'ben@a.example, i', 'ben@a.example, ', 'ben@a.example, '],
])('%s', (_name, before, after, expected) => {
  expect(completeAddresses(before, after, 'tarnvik.example')).toBe(expected);
});

test('nothing is completed for an own address without a domain', () => {
  expect(completeAddresses('ben@', 'ben@t', '')).toBe('ben@t');
});

test('addresses may be divided by commas, blanks and lines, and none is empty', () => {
  expect(readAddresses(' a@x.example,b@x.example\nc@x.example, ')).toEqual([
    'a@x.example',
    'b@x.example',
    'c@x.example',
  ]);
});
