import { exposeTesting, type Off } from '../common';
import { addHandler, press } from './handlers';
import type { BackHandler } from './types';

const guard = 'brevlo-back';
let listening = false;

export function onBackPress(handler: BackHandler, place?: 'last'): Off {
  if (!listening) {
    listening = true;
    listen();
  }
  return addHandler(handler, place);
}

/** The page's Back would leave the app. One entry in front of it catches the press and is laid down again. */
function layDownGuard(): void {
  if (history.state !== guard) history.pushState(guard, '');
}

function listen(): void {
  let isTaken = true;
  window.addEventListener('keyup', (event) => {
    if (event.key === 'Escape' && !event.isComposing) isTaken = press();
  });
  layDownGuard();
  window.addEventListener('popstate', () => {
    if (history.state === guard) return;
    // A dialog that takes the press lets nobody else hear of it.
    isTaken = true;
    sendEscape();
    if (isTaken) layDownGuard();
    else history.back();
  });
  // There may be nothing to go back to, and the person goes on.
  window.addEventListener('pointerdown', layDownGuard);
}

/** Goes by the document, so that an open Modal or alert takes the press before it reaches the window. */
function sendEscape(): void {
  document.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape', bubbles: true }));
}

export const testing = exposeTesting('backButton', { press: sendEscape });
