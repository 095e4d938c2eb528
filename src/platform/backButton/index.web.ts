import { exposeTesting, isComposing, type Off } from '../common';
import { addHandler, press } from './handlers';
import type { BackHandler } from './types';

/** No more, for the person sees them all in the menu of the browser's Back. */
const MOST_ENTRIES = 10;
let listening = false;

export function onBackPress(handler: BackHandler, place?: 'last'): Off {
  if (!listening) {
    listening = true;
    listen();
  }
  return addHandler(handler, place);
}

/** How many entries of the page's history lie below the one that is shown: so many presses stay in the app. */
const getDepth = (): number => Number(history.state) || 0;

/**
 * The browser's Back leaves the app unless there is an entry to go back to. Browsers pass over those that a page adds by
 * itself, as in answer to Back, so there is one more with each click, and several presses in a row find theirs.
 */
function listen(): void {
  let isTaken = true;
  ignoreOthers();
  window.addEventListener('keyup', (event) => {
    // The browser's own Back comes as one that no key has sent.
    if (event.key === 'Escape') isTaken = press(event.isTrusted);
  });

  let depth = getDepth();
  const addEntry = () => {
    if (depth >= MOST_ENTRIES) return;
    depth += 1;
    history.pushState(depth, '');
  };
  if (!depth) addEntry();
  window.addEventListener('click', addEntry, true);
  // It opens screens, too, and is no click.
  window.addEventListener('contextmenu', addEntry, true);

  window.addEventListener('popstate', () => {
    // A busy page hears of several presses at once.
    let presses = depth - getDepth();
    depth = getDepth();
    for (; presses > 0; presses -= 1) {
      // A dialog that takes the press lets nobody else hear of it.
      isTaken = true;
      sendEscape();
      if (isTaken) continue;
      // First to the app's own entry, since there may be nothing before it.
      history.go(-depth || -1);
      return;
    }
    if (!depth) addEntry();
  });
}

/**
 * Escape also closes what the browser shows, such as its search in the page, and takes back a word that is being composed
 * from several keys. That is over when the key comes up here, which must close nothing.
 */
function ignoreOthers(): void {
  let isOwn = false;
  const note = (event: KeyboardEvent) => {
    if (isComposing(event)) isOwn = false;
    else if (event.key === 'Escape') isOwn = true;
  };
  const skip = (event: KeyboardEvent) => {
    if (!event.isTrusted || event.key !== 'Escape') return;
    if (!isOwn) event.stopImmediatePropagation();
    isOwn = false;
  };
  window.addEventListener('keydown', note, true);
  window.addEventListener('keyup', skip, true);
}

/** Goes by the document, so that an open Modal or alert takes the press before it reaches the window. */
function sendEscape(): void {
  document.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape', bubbles: true }));
}

export const testing = exposeTesting('backButton', { press: sendEscape });
