import { buildGalleryFiles, type GalleryFile } from '@/posts/files/gallery-files';

const file = (id: string, mime_type: string, has_preview_image = false) =>
  ({ id, name: id, mime_type, has_preview_image }) as GalleryFile;

test('the viewer has pictures first, and no picture of what only comes with a preview', () => {
  const files = [
    file('paper', 'application/pdf', true),
    file('photo', 'image/png', true),
    file('film', 'video/mp4', true),
    file('drawing', 'image/svg+xml'),
    file('dance', 'image/gif'),
  ];
  const pages = buildGalleryFiles(files).map(({ id, uri }) => [id, uri?.replace(/^.*\/files/, '')]);
  expect(pages).toEqual([
    ['photo', '/photo/preview'],
    ['dance', '/dance'],
    ['paper', undefined],
    ['film', undefined],
    ['drawing', undefined],
  ]);
});
