import type { GestureResponderEvent, GestureResponderHandlers } from 'react-native';
import { makeMotion } from '@/posts/viewer/pager/motion';
import {
  AT_REST,
  fling,
  follow,
  getNextPage,
  hold,
  MAX_SCALE,
  type Point,
  pinch,
  type Size,
  settle,
  type Zoom,
} from '@/posts/viewer/pager/movement';
import type { Frame } from '@/ui/images/preview-image';

const FLIGHT_TIME = 250;
const TURN_TIME = 250;
const ZOOM_TIME = 250;
const FLING_TIME = 400;
/** A finger that moves less than this taps. */
const TAP_DISTANCE = 5;
const DOUBLE_TAP_TIME = 200;
/** Only what a finger did last tells how quickly it went. */
const SPEED_TIME = 100;
/** One swipe over a touchpad gives many turns of the wheel, which die away for a second. */
const WHEEL_PAUSE = 200;
/** They grow so much faster again only when the next swipe has begun. */
const WHEEL_CHANGE = 4;
/** In points a millisecond; how fingers that only rest there move. */
const WHEEL_NOISE = 0.3;
/** Over less time nothing tells how fast they were: the turns come unevenly, some right after the last one. */
const WHEEL_SPEED_TIME = 30;
const WHEEL_STEP = 300;
const WHEEL_PINCH_STEP = 100;
/** Two fingers never move quite straight. A picture that they have enlarged by less still makes way for the next. */
const NOTICED_SCALE = 1.1;

/** What the gestures need to know each time. */
export type PagerState = {
  page: number;
  count: number;
  width: number;
  height: number;
  /** As it is drawn on the page that shows; none where nothing can be enlarged. */
  picture: Size | null;
  /** A drag up or down of this length closes. */
  closeDistance: number;
  onTurn: (page: number) => void;
  onClose: () => void;
  onTap: () => void;
  /** A drag has ended, which is no click. */
  onDragged: () => void;
};

/** `time` is when the wheel was turned; a busy page hears of it later, and of several turns as one. */
export type Wheel = { x: number; y: number; at: Point; isPinch: boolean; time: number };

type Fingers = { count: number; middle: Point; spread: number };

const minus = (a: Point, b: Point): Point => ({ x: a.x - b.x, y: a.y - b.y });

function readFingers({ nativeEvent }: GestureResponderEvent): Fingers {
  const touches = nativeEvent.touches.length ? nativeEvent.touches : [nativeEvent];
  const sum = touches.reduce((all, { pageX, pageY }) => ({ x: all.x + pageX, y: all.y + pageY }), { x: 0, y: 0 });
  const middle = { x: sum.x / touches.length, y: sum.y / touches.length };
  const spread = Math.max(...touches.map(({ pageX, pageY }) => Math.hypot(pageX - middle.x, pageY - middle.y)));
  return { count: touches.length, middle, spread: Math.max(1, spread) };
}

/** Turns what fingers, wheel and keys do into movements of the pages and of the picture that shows. */
export function makeGestures(get: () => PagerState) {
  const restOf = (page: number) => ({ ...AT_REST, x: -page * get().width });
  const picture = makeMotion(AT_REST);
  const row = makeMotion(restOf(get().page));

  /** The middle of the page in the window. */
  let centre: Point = { x: 0, y: 0 };
  /** How things stood when a finger last came or went. */
  let from = { fingers: { count: 0, middle: centre, spread: 1 }, picture: AT_REST, row: AT_REST };
  let trail: (Point & { time: number })[] = [];
  let touched: Point = centre;
  let moves: 'nothing' | 'row' | 'picture' = 'nothing';
  let isSideways = false;
  let isSecondTap = false;
  let tap: ReturnType<typeof setTimeout> | undefined;
  let swipe = { time: 0, since: 0, moved: 0, fastest: 0, slowest: 0 };

  const begin = (fingers: Fingers) => {
    from = { fingers, picture: picture.stop(), row: row.stop() };
    trail = [];
  };

  function getSpeed(): Point {
    const recent = trail.filter(({ time }) => Date.now() - time < SPEED_TIME);
    const [first, last] = [recent[0], recent.at(-1)];
    if (!first || !last || last.time === first.time) return { x: 0, y: 0 };
    const time = last.time - first.time;
    return { x: (last.x - first.x) / time, y: (last.y - first.y) / time };
  }

  function turnTo(page: number): void {
    const { page: before, count, onTurn } = get();
    const next = Math.min(count - 1, Math.max(0, page));
    row.glide(restOf(next), TURN_TIME);
    if (next === before) return;
    picture.show(AT_REST);
    onTurn(next);
  }

  function move(event: GestureResponderEvent): void {
    const fingers = readFingers(event);
    const moved = minus(fingers.middle, from.fingers.middle);
    const canZoom = get().picture !== null;
    if (moves === 'nothing') {
      if (fingers.count === 1 && Math.hypot(moved.x, moved.y) < TAP_DISTANCE) return;
      isSideways = Math.abs(moved.x) > Math.abs(moved.y);
      moves = canZoom && from.picture.scale > 1 ? 'picture' : 'row';
    }
    if (canZoom && fingers.count > 1 && moves === 'row') {
      moves = 'picture';
      row.glide(restOf(get().page), TURN_TIME);
    }
    trail.push({ ...fingers.middle, time: Date.now() });
    if (moves === 'picture') {
      const factor = fingers.count > 1 ? fingers.spread / from.fingers.spread : 1;
      const [before, now] = [minus(from.fingers.middle, centre), minus(fingers.middle, centre)];
      picture.show(pinch(from.picture, before, now, factor));
    } else {
      const { x, y } = follow(moved, isSideways);
      row.show({ scale: 1, x: from.row.x + x, y: from.row.y + y });
    }
  }

  function letGo(): void {
    const { page, count, width, height, picture: size, closeDistance, onClose, onDragged } = get();
    const speed = getSpeed();
    onDragged();
    if (moves === 'picture') {
      if (!size) return;
      const settled = settle(picture.stop(), minus(from.fingers.middle, centre), size);
      picture.glide(fling(settled, speed, size), FLING_TIME);
      return;
    }
    const now = row.stop();
    if (Math.abs(now.y) >= closeDistance) {
      row.glide({ ...now, y: Math.sign(now.y) * height }, TURN_TIME);
      onClose();
    } else {
      turnTo(getNextPage({ page, count, width }, now.x - restOf(page).x, isSideways ? speed.x : 0));
    }
  }

  /** Whoever swipes over the touchpad once more does not wait until the last swipe has died away. */
  function beginsSwipe(distance: number, time: number): boolean {
    if (time - swipe.time > WHEEL_PAUSE) {
      swipe = { time, since: time, moved: 0, fastest: 0, slowest: 0 };
      return true;
    }
    const { since, fastest, slowest } = swipe;
    const moved = swipe.moved + distance;
    if (time - since < WHEEL_SPEED_TIME) {
      swipe = { ...swipe, time, moved };
      return false;
    }
    const speed = moved / (time - since);
    const begins = slowest * WHEEL_CHANGE < fastest && speed > slowest * WHEEL_CHANGE + WHEEL_NOISE;
    const isFastest = begins || speed > fastest;
    swipe = {
      time,
      since: time,
      moved: 0,
      fastest: isFastest ? speed : fastest,
      slowest: isFastest ? speed : Math.min(speed, slowest),
    };
    return begins;
  }

  function handleTap(): void {
    if (!get().picture) {
      get().onTap();
    } else if (isSecondTap) {
      const isLarge = from.picture.scale > 1;
      picture.glide(isLarge ? AT_REST : { ...AT_REST, scale: MAX_SCALE }, ZOOM_TIME);
    } else {
      tap = setTimeout(() => {
        tap = undefined;
        get().onTap();
      }, DOUBLE_TAP_TIME);
    }
  }

  /** How the picture that shows would lie on a place in the window. */
  function placeOn(frame: Frame): Zoom {
    const { picture: size, width, height } = get();
    return {
      scale: size ? frame.width / size.width : 1,
      x: frame.x + (frame.width - width) / 2,
      y: frame.y + (frame.height - height) / 2,
    };
  }

  const handlers: GestureResponderHandlers = {
    // What lies on a page is pressed, until the finger moves on.
    onStartShouldSetResponderCapture: (event) => {
      touched = readFingers(event).middle;
      return false;
    },
    onStartShouldSetResponder: () => true,
    onMoveShouldSetResponder: (event) => {
      const { count, middle } = readFingers(event);
      return count > 1 || Math.hypot(middle.x - touched.x, middle.y - touched.y) > TAP_DISTANCE;
    },
    onResponderTerminationRequest: () => false,
    onResponderGrant: (event) => {
      moves = 'nothing';
      isSecondTap = tap !== undefined;
      clearTimeout(tap);
      tap = undefined;
      begin(readFingers(event));
    },
    onResponderStart: (event) => begin(readFingers(event)),
    onResponderMove: move,
    onResponderEnd: (event) => {
      if (event.nativeEvent.touches.length) begin(readFingers(event));
    },
    onResponderRelease: () => (moves === 'nothing' ? handleTap() : letGo()),
    onResponderTerminate: letGo,
  };

  return {
    handlers,
    rowTransform: row.transform,
    pictureTransform: picture.transform,

    setCentre: (point: Point) => {
      centre = point;
    },

    flyFrom(frame: Frame): void {
      picture.show(placeOn(frame));
      picture.glide(AT_REST, FLIGHT_TIME);
    },

    flyTo(frame: Frame): void {
      row.glide(restOf(get().page), FLIGHT_TIME);
      picture.glide(placeOn(frame), FLIGHT_TIME);
    },

    /** Puts the pages where they belong, at once. */
    place: () => row.show(restOf(get().page)),

    turnBy: (pages: number) => turnTo(get().page + pages),

    handleWheel({ x, y, at, isPinch, time }: Wheel): void {
      const size = get().picture;
      const now = picture.stop();
      const isUpright = Math.abs(y) >= Math.abs(x);
      const isTurning = time - swipe.time <= WHEEL_PAUSE;
      if (size && isUpright && !isTurning) {
        const factor = Math.exp(-y / (isPinch ? WHEEL_PINCH_STEP : WHEEL_STEP));
        picture.show(settle(pinch(now, at, at, factor), at, size));
      } else if (size && now.scale > NOTICED_SCALE) {
        picture.show(hold({ ...now, x: now.x - x }, size));
      } else if (!isUpright) {
        if (beginsSwipe(Math.abs(x), time)) turnTo(get().page + Math.sign(x));
      }
    },

    end: () => clearTimeout(tap),
  };
}
