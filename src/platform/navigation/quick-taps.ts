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

type Tap = { time: number; x: number; y: number; target: unknown; screen: unknown };

let last = { time: Number.NEGATIVE_INFINITY, x: 0, y: 0, place: null as unknown };

/**
 * The second of two quick taps belongs to the first. When that has opened or closed a screen, another one lies under the
 * finger by now, and nobody has meant what stands there.
 */
function isAstray({ time, x, y, target, screen }: Tap): boolean {
  const isSecond = time - last.time < INTERVAL && Math.hypot(x - last.x, y - last.y) < DISTANCE;
  const place = isOnBackButton(target) ? backButtons : screen;
  const isElsewhere = isSecond && place !== last.place;
  last = { time, x, y, place: isElsewhere ? last.place : place };
  return isElsewhere;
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
          return isAstray({ time, x, y, target, screen });
        },
      };

/** Alerts stand beside the app's own tree, and some dialogs within a screen. */
const SCREEN = '[aria-modal], [data-testid^=screen-], body > *';

const findPlace = (target: EventTarget | null, places: string): Element | null =>
  target instanceof Element ? target.closest(places) : null;

let isMouse = false;
let pressed: Element | null = null;

/**
 * A mouse rests during a double click. So it means what it has pressed, and nothing that has come there since, be it on
 * the same screen. The browser counts, as people set for themselves how quick a double click is.
 */
function isMouseAstray({ detail, target }: MouseEvent): boolean {
  if (detail < 2 || !pressed || !(target instanceof Element)) return false;
  return !pressed.contains(target) && !(isOnBackButton(pressed) && isOnBackButton(target));
}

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
      if (event.detail < 2) pressed = findPlace(event.target, `button, a, [tabindex], ${SCREEN}`);
      // It would mark a word there, or take the focus.
      else if (isMouse && isMouseAstray(event)) event.preventDefault();
    },
    true,
  );
  window.addEventListener(
    'click',
    (event) => {
      const { timeStamp: time, clientX: x, clientY: y, target, detail } = event;
      noteTap(time);
      // Keys and screen readers click without a finger.
      if (detail === 0) return;
      const isElsewhere = isMouse
        ? isMouseAstray(event)
        : isAstray({ time, x, y, target, screen: findPlace(target, SCREEN) });
      if (!isElsewhere) return;
      event.preventDefault();
      event.stopPropagation();
    },
    true,
  );
}
