import { checkFiles } from '@/composer/files/check-files';
import type { PickedFile } from '@/platform/pickers/types';

const file = (fileName: string, fileSize: number, type = 'image/jpeg'): PickedFile => ({
  uri: `file:///${fileName}`,
  path: `/${fileName}`,
  fileName,
  fileSize,
  type,
});

test.each([
  ['as large as allowed', [file('a', 10)], {}, 'attached'],
  ['the second one too large', [file('a', 10), file('b', 11)], {}, 'size b'],
  ['more than there is room for', [file('a', 1), file('b', 1)], { fileCount: 4 }, 'count '],
  ['the last ones that there is room for', [file('a', 1), file('b', 1)], { fileCount: 3 }, 'attached'],
  ['another type than asked for', [file('a', 1), file('b.png', 1, 'image/png')], { jpeg: true }, 'type b.png'],
  ['a type that only the name tells', [file('B.JPG', 1, '')], { jpeg: true }, 'attached'],
  ['nothing left where the picker found it', [file('a', 0)], {}, 'missing a'],
])('%s', async (_name, files, { fileCount = 0, jpeg = false }: { fileCount?: number; jpeg?: boolean }, expected) => {
  const validMimeTypes = jpeg ? ['image/jpeg'] : [];
  const checked = await checkFiles(files, { maxFileSize: 10, maxFileCount: 5, fileCount, validMimeTypes });
  expect('refused' in checked ? `${checked.refused} ${checked.fileName}` : 'attached').toBe(expected);
});
