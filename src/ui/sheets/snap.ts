import { hasNotch } from '@/platform/device';

/** Room under the content, for phones whose screen has no straight lower edge. */
export const BOTTOM_MARGIN = hasNotch ? 24 : 0;

/** What option sheets count for each row. */
export const OPTION_HEIGHT = 54;
export const MAX_INITIAL_POSITION_MULTIPLIER = 0.75;
const DRAG_THRESHOLD = 50;

/** Places of the panel's upper edge: fully open, as it opens, and hidden. */
export type SnapPoints = readonly [top: number, middle: number, bottom: number];

type PanelSize = {
  containerHeight: number;
  /** What the status bar covers of it. */
  topInset: number;
  marginFromTop: number;
  headerHeight: number;
  initialPosition: number;
};

/** A position of at most 1 is a share of the height, a greater one a length. */
export function getSnapPoints(size: PanelSize): SnapPoints {
  const { containerHeight, topInset, marginFromTop, headerHeight } = size;
  const position = Math.abs(size.initialPosition);
  const usable = containerHeight - topInset - (headerHeight + BOTTOM_MARGIN);
  const middle = topInset + (position <= 1 ? usable * (1 - position) : usable - position);
  // Between two points the page behind would shine through the sheet's seams.
  return [topInset + marginFromTop, Math.round(middle), containerHeight];
}

type Drag = { translation: number; released: number; lastSnap: number; allowStayMiddle: boolean };

/** Where the panel goes after a drag. The finger may have gone on beyond the last place. */
export function getTarget(points: SnapPoints, { translation, released, lastSnap, allowStayMiddle }: Drag): number {
  const [top, , bottom] = points;
  if (allowStayMiddle && Math.abs(translation) < DRAG_THRESHOLD) return lastSnap;
  if (translation > 0) return allowStayMiddle ? (points.find((point) => point >= released) ?? bottom) : bottom;
  return points.find((point) => point <= released) ?? top;
}

/** How much of a list of options shows at first: all of it, or so much that the last visible row is cut through. */
export function getInitialPosition(containerHeight: number, marginFromTop: number): number {
  const limit = containerHeight * MAX_INITIAL_POSITION_MULTIPLIER;
  let shown = containerHeight - marginFromTop;
  if (shown <= limit) return shown;
  shown -= 18 + 27.5;
  while (shown > limit) shown -= 55;
  return shown;
}
