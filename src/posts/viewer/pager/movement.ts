// How pictures and pages answer to fingers. All places are measured from the middle of the page.

export type Point = { x: number; y: number };
export type Size = { width: number; height: number };
/** How a picture is shown: so many times its size, and so far from the middle. */
export type Zoom = Point & { scale: number };

export const MAX_SCALE = 3;
export const AT_REST: Zoom = { scale: 1, x: 0, y: 0 };

/** From here on a sideways movement turns no page. */
const MAX_DRIFT = 80;
/** How far a page goes on by itself, in ms of its speed. */
const GLIDE = 200;
/** How long a flung picture runs on, in ms of its speed: it keeps 0.993 of it each ms. */
const FLING = 1 / (1 - 0.993);

const clamp = (value: number, limit: number): number => Math.min(limit, Math.max(-limit, value));

/** A picture that shrinks or grows by a factor while the fingers' middle goes from one place to another. */
export function pinch(zoom: Zoom, from: Point, to: Point, factor: number): Zoom {
  return {
    scale: zoom.scale * factor,
    x: to.x - factor * (from.x - zoom.x),
    y: to.y - factor * (from.y - zoom.y),
  };
}

/** No edge of the picture comes nearer to the middle than it is at rest. */
export function hold({ scale, x, y }: Zoom, { width, height }: Size): Zoom {
  const room = (scale - 1) / 2;
  return { scale, x: clamp(x, width * room), y: clamp(y, height * room) };
}

/** Where a picture settles when it is let go. Too large or too small a one keeps what lies at `around` in its place. */
export function settle(zoom: Zoom, around: Point, size: Size): Zoom {
  const scale = Math.min(MAX_SCALE, Math.max(1, zoom.scale));
  return hold(pinch(zoom, around, around, scale / zoom.scale), size);
}

/** Where a picture comes to rest that is let go at a speed, in points a ms. */
export const fling = (zoom: Zoom, speed: Point, size: Size): Zoom =>
  hold({ ...zoom, x: zoom.x + speed.x * FLING, y: zoom.y + speed.y * FLING }, size);

/** How far the row of pages follows a finger that set off sideways, or else up or down. */
export function follow({ x, y }: Point, isSideways: boolean): Point {
  return isSideways && Math.abs(y) < MAX_DRIFT ? { x, y: 0 } : { x: 0, y };
}

type Row = { page: number; count: number; width: number };

/** The page that a row settles on, at most one away from where the finger set off. */
export function getNextPage({ page, count, width }: Row, moved: number, speed: number): number {
  const turned = Math.round(-(moved + speed * GLIDE) / width);
  return Math.min(count - 1, Math.max(0, page + clamp(turned, 1)));
}
