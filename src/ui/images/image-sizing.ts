import { Dimensions } from 'react-native';
import { DeviceTypes } from '@/client/constants/device';
import type { ImageDimensions } from '@/client/records';

export const IMAGE_MAX_HEIGHT = 350;
export const IMAGE_MIN_DIMENSION = 50;
/** Width times height times frames. */
export const MAX_GIF_SIZE = 104857600;
/** What stands beside a picture in a post, and what a reply takes in addition. */
export const VIEWPORT_IMAGE_OFFSET = 70;
export const VIEWPORT_IMAGE_REPLY_OFFSET = 11;
export const BULLETIN_VIEW_IMAGE_OFFSET = 0;

export type Size = { height: number; width: number };
export type MaybeSize = Size | { height: null; width: null };

const UNKNOWN = { height: null, width: null } as const;

/** How large a picture is drawn in a view: small ones grow, large ones shrink, the shape stays. */
export function calculateDimensions(
  height: number | null | undefined,
  width: number | null | undefined,
  viewPortWidth = 0,
  viewPortHeight = 0,
): MaybeSize {
  if (!height || !width) return UNKNOWN;
  const ratio = height / width;
  const fromWidth = (w: number): Size => ({ width: w, height: w * ratio });
  const fromHeight = (h: number): Size => ({ height: h, width: h / ratio });

  let size: Size = { height, width };
  if (width > viewPortWidth) size = fromWidth(viewPortWidth);
  else if (width < IMAGE_MIN_DIMENSION) size = fromWidth(IMAGE_MIN_DIMENSION);

  // A view that is higher than usual lifts the limit.
  const maxHeight = viewPortHeight || IMAGE_MAX_HEIGHT;
  if (size.height > maxHeight) return fromHeight(maxHeight);
  if (size.height < IMAGE_MIN_DIMENSION && IMAGE_MIN_DIMENSION / ratio <= viewPortWidth) {
    return fromHeight(IMAGE_MIN_DIMENSION);
  }
  return size;
}

/** The box for the media of a bulletin. */
export function calculateBulletinDimensions(viewWidth: number | null | undefined): MaybeSize {
  if (!viewWidth) return UNKNOWN;
  const width = viewWidth - BULLETIN_VIEW_IMAGE_OFFSET;
  return { width, height: (2 * width) / 3 };
}

/** A picture over the whole width of a bulletin, as high as its shape wants. */
export function calculateBulletinImageDimensions(
  height: number | null | undefined,
  width: number | null | undefined,
  viewWidth: number,
): MaybeSize {
  if (!height || !width) return UNKNOWN;
  const shown = viewWidth - BULLETIN_VIEW_IMAGE_OFFSET;
  return { width: shown, height: (shown * height) / width };
}

/** The room for pictures within a text, as the device is held now. */
export function getViewPortWidth(isReplyPost: boolean, isBulletin: boolean, withTabletSide = false): number {
  const { width, height } = Dimensions.get('window');
  return (
    Math.min(width, height) -
    (isBulletin ? 0 : VIEWPORT_IMAGE_OFFSET) -
    (withTabletSide ? DeviceTypes.TABLET_WIDTH : 0) -
    (isReplyPost ? VIEWPORT_IMAGE_REPLY_OFFSET : 0)
  );
}

/** Such a GIF would take more memory than a phone has. */
export function isGifTooLarge(image: Partial<ImageDimensions> | null | undefined): boolean {
  if (image?.format !== 'gif') return false;
  const { width = 0, height = 0, frame_count = 0 } = image;
  return width * height * frame_count > MAX_GIF_SIZE;
}
