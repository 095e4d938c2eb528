import type { Fn } from '../common';

// Drawn without the toolkit: a notification stands over the page even when the app's tree has crashed.
const cards = new Map<string, HTMLElement>();
const SHOWN_FOR = 8000;

function corner(): HTMLElement {
  const present = document.getElementById('notifications');
  if (present) return present;
  const made = document.createElement('div');
  made.id = 'notifications';
  made.style.cssText =
    'position:fixed;top:8px;right:8px;width:280px;max-width:calc(100% - 16px);display:flex;flex-direction:column;gap:8px;z-index:2147483000';
  document.body.append(made);
  return made;
}

export function showCard(id: string, text: string, onPress: Fn): void {
  const card = document.createElement('button');
  card.type = 'button';
  card.textContent = text;
  card.dataset.testid = 'notification';
  card.style.cssText =
    'all:unset;box-sizing:border-box;padding:12px 16px;border-radius:8px;background:#262626;color:#fff;cursor:pointer;font:14px/20px Roboto,sans-serif;box-shadow:0 2px 8px rgba(0,0,0,.3);overflow-wrap:anywhere';
  card.onclick = onPress;
  cards.set(id, card);
  corner().append(card);
  // The card goes by itself, as on a phone; the notification stays among the delivered ones.
  setTimeout(() => hideCard(id), SHOWN_FOR);
}

export function hideCard(id: string): void {
  cards.get(id)?.remove();
  cards.delete(id);
}
