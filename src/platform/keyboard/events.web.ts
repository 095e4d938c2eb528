import { exposeTesting, type Fn, Listeners, type Off } from '../common';
import type { KeyboardTesting } from './types';

const shown = new Listeners<[event: { height: number }]>();
const hidden = new Listeners();
// Browser bars that come and go take less than this.
const LEAST_HEIGHT = 120;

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
