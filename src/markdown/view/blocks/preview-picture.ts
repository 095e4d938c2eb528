import type { View } from 'react-native';
import { previewImageAtIndex } from '@/ui/images/preview-image';

/** The last part of an address, with an ending where it has none. */
export function getCaption(url: string): string {
  const name = (url.split('?', 1)[0] ?? '').split('/').pop() ?? '';
  return name.includes('.') ? name : `${name}.png`;
}

type Picture = { uri: string | null; width: number; height: number };

/** Shows one picture of a message on the whole screen, once it is there. */
export function previewPicture(view: View | null, caption: string, { uri, width, height }: Picture): void {
  if (!uri) return;
  const file = { caption, dimensions: { width, height }, source: { uri }, data: { localPath: uri }, uri };
  previewImageAtIndex([view], 0, [file]);
}
