import type { FileInfo } from '@/client/records';
import { createIntl } from '@/i18n/IntlProvider';
import { cacheDir, change } from '@/platform/files/store.web';
import { openDocument } from '@/platform/sharing';
import { openInViewer, previewTextFile } from '@/posts/files/open-document';

jest.mock('@/platform/sharing', () => ({ openDocument: jest.fn(async () => {}) }));

test('a second press opens no document twice, and another document at once', async () => {
  jest.useFakeTimers();
  const open = (name: string) => openInViewer(createIntl('en'), { name, extension: 'doc' } as FileInfo, `/${name}`);
  for (const name of ['a', 'a', 'b', 'a']) await open(name);
  jest.advanceTimersByTime(5000);
  await open('a');
  expect(jest.mocked(openDocument).mock.calls.map(([{ path }]) => path)).toEqual(['/a', '/b', '/a']);
  jest.useRealTimers();
});

test('a text in an older encoding opens where it can be read, and one in UTF-8 stays here with a broken letter', async () => {
  const letters = [0xcf, 0xf0, 0xe8, 0xe2, 0xe5, 0xf2];
  const open = async (name: string, bytes: Iterable<number>) => {
    await change({ put: [[`${cacheDir}/${name}`, new Blob([new Uint8Array([...bytes])])]] });
    await previewTextFile(createIntl('en'), { name, extension: 'txt' } as FileInfo, `${cacheDir}/${name}`);
  };
  jest.mocked(openDocument).mockClear();
  await open('utf-8', [...Buffer.from('Привет'), 0xcf]);
  expect(openDocument).not.toHaveBeenCalled();
  await open('windows-1251', letters);
  expect(openDocument).toHaveBeenCalledWith(expect.objectContaining({ path: `${cacheDir}/windows-1251` }));
});
