import type { GestureResponderEvent, ViewProps } from 'react-native';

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

/**
 * The second of two quick taps belongs to the first. When that has opened or closed a screen, another one lies under the
 * finger by now, and nobody has meant what stands there.
 */
function isAstray({ time, x, y, target, screen, ...tap }: Tap): boolean {
  const isNear = time - last.time < INTERVAL && Math.hypot(x - last.x, y - last.y) < DISTANCE;
  const place = isOnBackButton(target) ? backButtons : screen;
  const isElsewhere = (tap.isSecond ?? isNear) && place !== last.place;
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
          return isAstray({ time, x, y, target, screen });
        },
      };

/** Alerts stand beside the app's own tree. */
const findScreen = (target: EventTarget | null): Element | null =>
  target instanceof Element ? target.closest('[data-testid^=screen-], body > *') : null;

if (inBrowser) {
  window.addEventListener(
    'click',
    (event) => {
      const { timeStamp: time, clientX: x, clientY: y, target, detail } = event;
      // Keys and screen readers click without a finger.
      if (detail === 0) return;
      // People set for themselves how quick a double click is. Of fingers no browser counts all.
      const isSecond = 'pointerType' in event && event.pointerType === 'mouse' ? detail > 1 : undefined;
      if (!isAstray({ time, x, y, target, screen: findScreen(target), isSecond })) return;
      event.preventDefault();
      event.stopPropagation();
    },
    true,
  );
}
