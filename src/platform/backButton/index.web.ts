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

function listen(): void {
  window.addEventListener('keyup', (event) => {
    if (event.key === 'Escape' && !event.isComposing) press();
  });
  // The page's Back would leave the app. One entry in front of it catches the press and is laid down again.
  if (history.state !== guard) history.pushState(guard, '');
  window.addEventListener('popstate', () => {
    if (history.state === guard) return;
    history.pushState(guard, '');
    sendEscape();
  });
}

/** Goes by the document, so that an open Modal or alert takes the press before it reaches the window. */
function sendEscape(): void {
  document.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape', bubbles: true }));
}

export const testing = exposeTesting('backButton', { press: sendEscape });
