import type { GestureResponderEvent, ViewProps } from 'react-native';
import { noteTap } from '@/common/timing';

const INTERVAL = 500;
const DISTANCE = 40;

/** Whoever presses on for so long has seen the way back of what has come. */
const UNTIL_SEEN = 1000;

const backButtons = new WeakSet<object>();

/** For the `ref` of a button that goes back: two quick taps on such buttons go back twice. */
export function noteBackButton(button: object | null): void {
  if (button) backButtons.add(button);
}

function isOnBackButton(target: unknown): boolean {
  let view = target;
  while (typeof view === 'object' && view) {
    if (backButtons.has(view)) return true;
    view = 'parentElement' in view ? view.parentElement : null;
  }
  return false;
}

/** `clicks` is how many a mouse has made at one place: the browser counts them, for people set how quick a double click is. */
type Tap = { time: number; x: number; y: number; target: unknown; screen: unknown; clicks?: number };

/** `time`, `x` and `y` are of the last tap, the others of the last one that was let through. */
let last = { time: Number.NEGATIVE_INFINITY, x: 0, y: 0, heardAt: 0, place: null as unknown };

const findPlace = ({ target, screen }: Tap): unknown => (isOnBackButton(target) ? backButtons : screen);

/**
 * The second of two quick taps belongs to the first. When that has opened or closed a screen, another one lies under the
 * finger by now, and nobody has meant what stands there.
 */
function isAstray(tap: Tap): boolean {
  const isNear = tap.time - last.time < INTERVAL && Math.hypot(tap.x - last.x, tap.y - last.y) < DISTANCE;
  if (tap.clicks === undefined ? !isNear : tap.clicks < 2) return false;
  const place = findPlace(tap);
  if (place !== last.place) return place !== backButtons || tap.time - last.heardAt < UNTIL_SEEN;
  return tap.clicks === 2 && place !== backButtons && hasMoved(tap.target);
}

function takeTap(tap: Tap): boolean {
  const { time, x, y } = tap;
  const isTaken = isAstray(tap);
  last = isTaken ? { ...last, time, x, y } : { time, x, y, heardAt: time, place: findPlace(tap) };
  return isTaken;
}

const inBrowser = typeof document !== 'undefined';

/** For the view of a screen or a bar: on the phone it takes such taps from all that lies in it. It still scrolls. */
export const takeQuickTaps = (screen: number): ViewProps =>
  inBrowser
    ? {}
    : {
        onStartShouldSetResponderCapture: ({ target, nativeEvent }: GestureResponderEvent) => {
          const { timestamp: time, pageX: x, pageY: y } = nativeEvent;
          noteTap(time);
          return takeTap({ time, x, y, target, screen });
        },
      };

/** Alerts stand beside the app's own tree, and some dialogs within a screen. */
const SCREEN = '[aria-modal], [data-testid^=screen-], body > *';

/** What comes under a resting mouse when suggestions, an answer or one of the app's keyboards open or close. */
const BESIDE_TEXT =
  '[data-testid=post-list], [data-testid=bulletin-thread], [data-testid=suggestions], [data-testid^=keyboard-]';

const findAround = (target: EventTarget | null, places: string): Element | null =>
  target instanceof Element ? target.closest(places) : null;

let isMouse = false;
let pressed: Element | null = null;

/**
 * A mouse rests during a double click. So it means what it has pressed, and nothing that has come there since, be it on
 * the same screen. Whoever goes on pressing does mean that.
 */
const hasMoved = (target: unknown): boolean => target instanceof Element && !pressed?.contains(target);

const readTap = ({ timeStamp: time, clientX: x, clientY: y, target, detail }: MouseEvent): Tap => ({
  ...{ time, x, y, target },
  // A finger that has missed the text box tries again beside it.
  screen: findAround(target, isMouse ? `${SCREEN}, ${BESIDE_TEXT}` : SCREEN),
  clicks: isMouse ? detail : undefined,
});

if (inBrowser) {
  window.addEventListener(
    'pointerdown',
    ({ pointerType }) => {
      isMouse = pointerType === 'mouse';
    },
    true,
  );
  window.addEventListener(
    'mousedown',
    (event) => {
      if (event.detail < 2) pressed = findAround(event.target, `button, a, [tabindex], ${SCREEN}`);
      // It would mark a word there, or take the cursor from what has just opened, or bring up a phone's keyboard.
      if (isAstray(readTap(event))) event.preventDefault();
    },
    true,
  );
  window.addEventListener(
    'click',
    (event) => {
      noteTap(event.timeStamp);
      // Keys and screen readers click without a finger.
      if (event.detail === 0 || !takeTap(readTap(event))) return;
      event.preventDefault();
      event.stopPropagation();
    },
    true,
  );
}
