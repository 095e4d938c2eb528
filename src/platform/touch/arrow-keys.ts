const inBrowser = typeof document !== 'undefined';

const BUTTONS = 'button, [role=button], [role=tab]';

/** How far each key goes to the right and down. */
const WAYS: { [key: string]: readonly [number, number] | undefined } = {
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
};

/** The nearest button in a direction; to the sides only what stands beside this one. */
function findNeighbour(from: Element, buttons: readonly HTMLElement[], [right, down]: readonly [number, number]) {
  const here = from.getBoundingClientRect();
  let nearest: HTMLElement | undefined;
  let least = Number.POSITIVE_INFINITY;
  for (const button of buttons) {
    const there = button.getBoundingClientRect();
    if (right && (there.bottom <= here.top || there.top >= here.bottom)) continue;
    const across = there.left + there.width / 2 - here.left - here.width / 2;
    const along = there.top + there.height / 2 - here.top - here.height / 2;
    const ahead = across * right + along * down;
    const distance = ahead + Math.abs(right ? along : across);
    if (ahead > 1 && distance < least) {
      nearest = button;
      least = distance;
    }
  }
  return nearest;
}

type KeyEvent = { key: string; shiftKey: boolean; target: unknown; currentTarget: unknown; preventDefault(): void };

const findButtons = (view: Element): HTMLElement[] => [...view.querySelectorAll<HTMLElement>(BUTTONS)];

function pressArrow(event: KeyEvent): void {
  const { key, target, currentTarget } = event;
  const way = WAYS[key];
  if (!way || !(target instanceof Element) || !(currentTarget instanceof Element)) return;
  const neighbour = findNeighbour(target, findButtons(currentTarget), way);
  if (!neighbour) return;
  neighbour.focus();
  event.preventDefault();
}

function press(event: KeyEvent): void {
  const { key, shiftKey, currentTarget } = event;
  if (key !== 'Tab' || !(currentTarget instanceof Element)) {
    pressArrow(event);
    return;
  }
  const buttons = findButtons(currentTarget);
  // The browser goes on from there.
  buttons.at(shiftKey ? 0 : -1)?.focus({ preventScroll: true });
}

/** For the view around a few tabs: the arrow keys go from one to the next, as the Tab key does. */
export const tabKeys: object = inBrowser ? { onKeyDown: pressArrow } : {};

/**
 * For the view around many buttons, as the emoji are: the arrow keys go from one to the next, and the Tab key leaves them
 * all at once. Some browsers would stop at the view itself too, as at everything that scrolls.
 */
export const arrowKeys: object = inBrowser ? { onKeyDown: press, tabIndex: -1 } : {};

/** The first button that can be seen whole. */
function findFirstInSight(list: Element | null): HTMLElement | undefined {
  const { top = 0, bottom = 0 } = list?.getBoundingClientRect() ?? {};
  return [...(list?.querySelectorAll<HTMLElement>(BUTTONS) ?? [])].find((button) => {
    const there = button.getBoundingClientRect();
    return there.top >= top && there.bottom <= bottom;
  });
}

function pressInBar(event: KeyEvent): void {
  const { key, shiftKey, currentTarget } = event;
  const isBack = key === 'Tab' && shiftKey && currentTarget instanceof Element;
  const button = isBack && findFirstInSight(currentTarget.previousElementSibling);
  if (!button) {
    press(event);
    return;
  }
  button.focus();
  event.preventDefault();
}

/** For the tabs right below a long list. The way back leads to where they have scrolled it, and not to its end. */
export const tabBarKeys: object = inBrowser ? { onKeyDown: pressInBar } : {};
