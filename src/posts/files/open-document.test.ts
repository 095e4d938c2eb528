import type { FileInfo } from '@/client/records';
import { createIntl } from '@/i18n/IntlProvider';
import { openDocument } from '@/platform/sharing';
import { openInViewer } from '@/posts/files/open-document';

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
