import type { Dict, ImageDimensions, OpenGraphRecord } from '@/client/records';
import { getCaption } from '@/markdown/view/blocks/preview-picture';

/** The height that the picture of a page should have. */
const HEIGHT = 150;

type Images = Dict<ImageDimensions> | undefined;
export type PageImage = { url: string; size?: ImageDimensions };

const hasSize = (size: Partial<ImageDimensions> | undefined): size is ImageDimensions =>
  Boolean(size?.width && size.height);

/** The picture of a page that fits best into the room, with its size as far as anybody has told it. */
export function getBestImageUrl(
  page: OpenGraphRecord | undefined,
  room: number,
  imagesMetadata: Images = {},
): PageImage | null {
  const images = page?.images ?? [];
  const distanceOf = ({ width = 0, height = 0 }: Partial<ImageDimensions>) => Math.hypot(width - room, height - HEIGHT);
  const [best] = [...images].sort((a, b) => distanceOf(a) - distanceOf(b));
  const url = best?.secure_url || best?.url;
  if (!best || !url) return null;
  const known = Object.hasOwn(imagesMetadata, url) ? imagesMetadata[url] : undefined;
  const size = [known, best, ...Object.values(imagesMetadata).slice(0, 1)].find(hasSize);
  return { url, size };
}

/** The name under which the picture of a page is shown and kept. */
export const getFilename = (url: string): string => `og-${getCaption(url)}`.replaceAll(':', '-');
