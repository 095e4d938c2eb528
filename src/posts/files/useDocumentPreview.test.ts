import { act, renderHook } from '@testing-library/react';
import type { FileInfo } from '@/client/records';
import { openInViewer, previewTextFile } from '@/posts/files/open-document';
import { useDocumentPreview } from '@/posts/files/useDocumentPreview';

jest.mock('react-redux', () => ({ useSelector: () => true }));
jest.mock('@/platform/files', () => ({ ...jest.requireActual('@/platform/files'), exists: async () => false }));
jest.mock('@/shell/files/transfers', () => ({
  ...jest.requireActual('@/shell/files/transfers'),
  download: async () => '/cache/copy',
}));
jest.mock('@/posts/files/open-document', () => ({
  ...jest.requireActual('@/posts/files/open-document'),
  openInViewer: jest.fn(),
  previewTextFile: jest.fn(),
}));

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const settle = (time = 0) => act(async () => void (await jest.advanceTimersByTimeAsync(time)));

test.each([
  ['application/pdf', 'nothing', 1],
  ['application/pdf', 'press', 0],
  ['text/plain', 'press', 1],
  ['text/plain', 'leave', 0],
])('a %s that is here, then %s before it opens', async (mime_type, then, opened) => {
  jest.clearAllMocks();
  const file = { id: 'a', name: 'a.b', extension: 'b', size: 9, mime_type } as FileInfo;
  const { result, unmount } = renderHook(() => useDocumentPreview(file));
  act(() => result.current.handlePreviewPress());
  await settle();
  expect(result.current.part).toBe(1);
  if (then === 'press') act(() => result.current.handlePreviewPress());
  if (then === 'leave') unmount();
  await settle(2000);
  const opens = [...jest.mocked(openInViewer).mock.calls, ...jest.mocked(previewTextFile).mock.calls];
  expect(opens).toHaveLength(opened);
});
