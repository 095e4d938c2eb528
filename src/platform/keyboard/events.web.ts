import { debounce } from '@/common/timing';
import { exposeTesting, type Fn, Listeners, type Off } from '../common';
import { isTextField } from './text-field.web';
import type { KeyboardTesting } from './types';

const shown = new Listeners<[event: { height: number }]>();
const hidden = new Listeners();
// Browser bars that come and go take less than this.
const LEAST_HEIGHT = 120;
/** The keyboard and the page have come to rest after so many milliseconds without news. */
const MOVING_TIME = 100;

let height = 0;
let watching = false;

export function keyboardHeight(): number {
  return height;
}

function change(next: number): void {
  if (next === height) return;
  height = next;
  if (next > 0) shown.emit({ height: next });
  else hidden.emit();
}

/** Only the page's visible part tells that a keyboard covers it; a focused input alone does not. */
function watch(): void {
  const viewport = window.visualViewport;
  if (watching || !viewport) return;
  watching = true;
  viewport.addEventListener('resize', () => {
    // A page that was zoomed in also shows less of itself.
    const covered = Math.round(window.innerHeight - viewport.height * viewport.scale);
    change(covered > LEAST_HEIGHT ? covered : 0);
  });
  const bringBackSoon = debounce(() => bringBack(viewport), MOVING_TIME);
  viewport.addEventListener('resize', bringBackSoon);
  viewport.addEventListener('scroll', bringBackSoon);
}

/** What the field is scrolled with, or the field itself. */
function findForm(field: HTMLElement): HTMLElement {
  let form = field;
  for (let outer = field.parentElement; outer; outer = outer.parentElement) {
    if (/auto|scroll/.test(getComputedStyle(outer).overflowY)) form = outer;
  }
  return form;
}

/**
 * Phones push the whole page up to show the field above the keyboard. Once the app has made room for the keyboard, that
 * room would be in sight in place of what is above the field. It makes none for the low bar of a keyboard that is not on
 * the screen. In a form the room comes after all that it scrolls, and the button below the field is in sight instead.
 */
function bringBack({ pageTop, offsetTop, height: seen, scale }: VisualViewport): void {
  if (pageTop <= 0 || scale > 1.01) return;
  const { activeElement } = document;
  const isWriting = activeElement instanceof HTMLElement && isTextField(activeElement);
  const bottom = isWriting ? findForm(activeElement).getBoundingClientRect().bottom + pageTop - offsetTop : 0;
  // The app makes room by whole pixels.
  if (bottom >= seen + 1) return;
  window.scrollTo(0, 0);
  // Chrome has not scrolled the page, but moved what is seen of it.
  document.documentElement.scrollIntoView();
}

export function onShow(listener: (event: { height: number }) => void): Off {
  watch();
  return shown.add(listener);
}

export function onHide(listener: Fn): Off {
  watch();
  return hidden.add(listener);
}

export const testing: KeyboardTesting = exposeTesting('keyboard', {
  show: (next: number) => change(next),
  hide: () => change(0),
});
