import { generateId } from '@/common/generate-id';
import { getLocalFilePathFromFile } from '@/entities/files/addresses';
import {
  buildFileUploadData,
  getAllowedServerMaxFileSize,
  getFormattedFileSize,
  sortFileInfos,
} from '@/entities/files/helpers';
import { getFileType, isDocument, isVideo } from '@/entities/files/kinds';
import { getExtensionFromContentDisposition, getExtensionFromMime } from '@/entities/files/mime-types';
import { forgetLeftPicked } from '@/entities/files/picked';
import * as platformFiles from '@/platform/files';
import { completeState } from '@/store/root-reducer';

test.each([
  [1024, '1024 B'],
  [1025, '1 KB'],
  [1024 ** 2, '1024 KB'],
  [1024 ** 2 + 1, '1 MB'],
])('%d bytes are shown as %s', (size, text) => expect(getFormattedFileSize({ size })).toBe(text));

test('a picture in a format that browsers lack is sent as another one', () => {
  expect(buildFileUploadData({ uri: 'file:///a', name: 'IMG_1.HEIC' })).toEqual({
    uri: 'file:///a',
    name: 'IMG_1.jpg',
    extension: 'JPG',
    type: 'image/jpeg',
  });
  const asItIs = { uri: 'file:///a', name: 'IMG_1.HEIC', type: 'image/heic' };
  expect(buildFileUploadData(asItIs)).toMatchObject(asItIs);
});

test('a file from the server cannot leave its directory', () => {
  const path = (id: string, extension?: string) => getLocalFilePathFromFile('/cache/Images', { id, extension });
  expect(path('a1', 'png')).toBe('/cache/Images/a1.png');
  expect([path('a1'), path('../a', 'png'), path('a1', 'png/../../x')]).toEqual([null, null, null]);
});

test('kinds and extensions are known by type and by name', () => {
  expect(getExtensionFromMime(' Image/PNG; charset=x')).toBe('png');
  expect(getExtensionFromMime('')).toBe(false);
  expect(getExtensionFromContentDisposition('inline;filename="a.b.JPG"; x')).toBe('jpg');
  expect(getExtensionFromContentDisposition('attachment;filename="a.jpg";')).toBeNull();
  expect(['a.mp4', 'a.mkv', 'a.txt'].map((name) => isVideo({ name }))).toEqual([true, true, false]);
  expect(isDocument({ mime_type: 'text/plain; charset=utf-8' })).toBe(true);
  expect(['PDF', 'js', 'xyz', undefined].map((extension) => getFileType({ extension }))).toEqual([
    'pdf',
    'code',
    'other',
    'other',
  ]);
});

test('files go by time, then by the numbers in their names', () => {
  const file = (name: string, create_at: number) => ({ name, create_at });
  const files = [file('file10', 1), file('file2', 1), file('a', 2)];
  expect(sortFileInfos(files).map(({ name }) => name)).toEqual(['file2', 'file10', 'a']);
});

test('local ids and the size limit', () => {
  expect(generateId()).toMatch(/^uid[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/);
  expect([{ MaxFileSize: '7' }, { MaxFileSize: '' }, undefined].map(getAllowedServerMaxFileSize)).toEqual([
    7, 52428800, 52428800,
  ]);
});

test('a start removes old copies of picked files, but none that a draft still needs', async () => {
  const remove = jest.spyOn(platformFiles, 'removePicked').mockResolvedValue();
  const draft = {
    draft: '',
    cursorPosition: 0,
    files: [{ localPath: 'file:///waiting', clientId: 'a', name: 'a.png' }],
  };
  await forgetLeftPicked(completeState({ views: { channel: { drafts: { general: draft } } } }));
  const isLeft = remove.mock.lastCall?.[0];
  const copies = [
    ['file:///waiting', 0],
    ['file:///left', 0],
    ['file:///fresh', Date.now()],
  ] as const;
  expect(copies.filter(([uri, pickedAt]) => isLeft?.(uri, pickedAt))).toEqual([copies[1]]);
});
