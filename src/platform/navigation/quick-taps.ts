import type { GestureResponderEvent, ViewProps } from 'react-native';
import { noteTap } from '@/common/timing';

const INTERVAL = 500;
const DISTANCE = 40;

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

type Tap = { time: number; x: number; y: number; target: unknown; screen: unknown; isSecond?: boolean };

let last = { time: Number.NEGATIVE_INFINITY, x: 0, y: 0, place: null as unknown };

const findPlace = ({ target, screen }: Tap): unknown => (isOnBackButton(target) ? backButtons : screen);

/**
 * The second of two quick taps belongs to the first. When that has opened or closed a screen, another one lies under the
 * finger by now, and nobody has meant what stands there.
 */
function isAstray(tap: Tap): boolean {
  const isNear = tap.time - last.time < INTERVAL && Math.hypot(tap.x - last.x, tap.y - last.y) < DISTANCE;
  return (tap.isSecond ?? isNear) && findPlace(tap) !== last.place;
}

function takeTap(tap: Tap): boolean {
  const isTaken = isAstray(tap);
  const place = findPlace(tap);
  // Whoever taps once more on a way back means it.
  last = { time: tap.time, x: tap.x, y: tap.y, place: isTaken && place !== backButtons ? last.place : place };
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
const BESIDE_COMPOSER = '[data-testid=post-list], [data-testid=bulletin-thread], [data-testid^=keyboard-]';

let isMouse = false;

const readTap = ({ timeStamp: time, clientX: x, clientY: y, target, detail }: MouseEvent): Tap => ({
  ...{ time, x, y, target },
  // A finger that has missed the composer tries again beside it.
  screen: target instanceof Element ? target.closest(isMouse ? `${SCREEN}, ${BESIDE_COMPOSER}` : SCREEN) : null,
  // People set for themselves how quick a double click is. Of fingers no browser counts all.
  isSecond: isMouse ? detail > 1 : undefined,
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
      // It would take the focus from what has just opened.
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
