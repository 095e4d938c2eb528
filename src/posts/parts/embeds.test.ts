import type { PostMetadata } from '@/client/records';
import { getBestImageUrl, getFilename } from '@/posts/embeds/best-image';
import { getYouTubeTime } from '@/posts/embeds/play-video';
import { getEmbeds } from '@/posts/parts/embeds';
import { makePost } from '@/testing/fixtures';

jest.mock('@/config', () => ({ AppConfig: { VideoThumbnailHost: 'https://stills.example' } }));

const page = 'https://a.example/page';
const picture = 'https://a.example/b.png';
const video = 'https://youtu.be/remote4talk';
const known: PostMetadata = { images: { [page]: { width: 1, height: 1 } } };

test.each<[string, string, object, PostMetadata | undefined, string]>([
  ['a picture with attachments', picture, { hasAttachments: true }, {}, 'picture attachments'],
  ['a picture that the server tells of', picture, { hasPreview: true }, {}, 'page'],
  ['what the server has found to be a picture', page, {}, known, 'picture'],
  ['a short link to a picture', page, { location: picture }, {}, 'picture'],
  ['a video with attachments', video, { hasAttachments: true }, {}, 'video'],
  ['a page with attachments', page, { hasPreview: true, hasAttachments: true }, {}, 'attachments'],
  ['a page of which the server knows nothing', page, {}, {}, ''],
  ['a page that the server was not asked about', page, {}, undefined, 'page'],
  ['a page while previews are off', page, { hasPreview: true, showLinkPreviews: false }, {}, ''],
  ['nothing', '', {}, undefined, ''],
])('a message with %s shows one after the other until one can be had', (_name, link, contents, metadata, expected) => {
  const post = makePost('post', { message: link, metadata });
  const given = { post, link, hasPreview: false, hasAttachments: false, showLinkPreviews: true, ...contents };
  expect(getEmbeds(given).join(' ')).toBe(expected);
});

test.each([
  ['?v=x&t=1h2m3s', 3723],
  ['?start=90', 90],
  ['?t=1m30s#end', 90],
  ['?t=2m&x=1', 120],
  ['?at=90', 0],
  ['?t=soon', 0],
])('a video with %s begins at its second %d', (query, expected) => {
  expect(getYouTubeTime(`${video}${query}`)).toBe(expected);
});

test('a page shows the picture that fits best', () => {
  const images = [
    { url: 'large', width: 2000, height: 1500 },
    { url: 'best', secure_url: 'safe', width: 300, height: 160 },
  ];
  expect(getBestImageUrl({ images }, 297)).toEqual({ url: 'safe', size: images[1] });
  expect(getBestImageUrl({ images: [{ url: 'a' }] }, 297)).toEqual({ url: 'a', size: undefined });
  expect(getBestImageUrl({ images: [] }, 297)).toBeNull();
  expect(getFilename('https://a.example/x/12:30?size=2')).toBe('og-12-30.png');
});
