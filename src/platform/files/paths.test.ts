import { checkedPath, safeFileName, toFileUrl, toPath } from './paths';

test.each([
  ['../../etc/passwd', '_.._etc_passwd'],
  ['a/b\\c:d.txt', 'a_b_c_d.txt'],
  ['\u0000re\nport.pdf', 'report.pdf'],
  ['..', 'file'],
  ['', 'file'],
  ['Ажил "шинэ".docx', 'Ажил _шинэ_.docx'],
])('%j is saved as %j', (name, safe) => {
  expect(safeFileName(name)).toBe(safe);
});

test('a long name keeps its extension and fits a file system', () => {
  const safe = safeFileName(`${'ө'.repeat(300)}.jpeg`);
  expect(safe).toMatch(/^ө+\.jpeg$/);
  expect(Buffer.byteLength(safe)).toBeLessThanOrEqual(255);
});

test('all spellings of a path are one, and none leads out', () => {
  const spellings = ['/cache/a', 'file:/cache/a', 'file://cache/a', 'file:///cache/a', '/cache/a/'];
  expect(new Set(spellings.map(toPath))).toEqual(new Set(['/cache/a']));
  expect(checkedPath('file:///cache/a', ['/cache'])).toBe('/cache/a');
  for (const path of ['/cache/../etc', '/cached/a', '/', 'cache/a', 'file:///etc/passwd']) {
    expect(() => checkedPath(path, ['/cache'])).toThrow('outside');
  }
});

test('a name with letters that mean something in an address still names its file', () => {
  const path = '/cache/Documents/C# 100%? ажил.pdf';
  expect(decodeURIComponent(new URL(toFileUrl(path)).pathname)).toBe(path);
});
