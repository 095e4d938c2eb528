import type { Size } from '@/posts/viewer/pager/movement';
import { calculateDimensions } from '@/ui/images/image-sizing';

const MARGIN = 20;

/** How large a picture is drawn in a viewer. One of unknown size may take all the room. */
export function getFittingSize({ width, height }: Partial<Size>, room: Size): Size {
  const size = calculateDimensions(height, width, room.width, room.height - MARGIN);
  return size.width ? size : room;
}
