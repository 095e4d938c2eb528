import { flushSync } from 'react-dom';
import { createRoot, type Root } from 'react-dom/client';
import { isComposing } from '../common';
import { AlertDialog } from './AlertDialog';
import { makeAlert } from './queue';
import { Toast } from './Toast';

// Roots of their own, so that they show before the first screen and after the app's tree has crashed.
const roots: { dialog?: Root; toast?: Root } = {};

function getRoot(name: keyof typeof roots): Root {
  const known = roots[name];
  if (known) return known;
  const element = document.createElement('div');
  document.body.append(element);
  const root = createRoot(element);
  roots[name] = root;
  return root;
}

const PAUSE = 1000;
let typedAt = Number.NEGATIVE_INFINITY;
let resumeKeys = () => {};

const isText = ({ key, ctrlKey, metaKey }: KeyboardEvent) => key.length === 1 && !ctrlKey && !metaKey;

function noteTyping(event: Event): void {
  const isWriting = event.target instanceof HTMLInputElement || event.target instanceof HTMLTextAreaElement;
  const isTyped = isWriting && event instanceof KeyboardEvent && (isText(event) || isComposing(event));
  typedAt = isTyped ? event.timeStamp : Number.NEGATIVE_INFINITY;
}
window.addEventListener('keydown', noteTyping, true);
window.addEventListener('pointerdown', noteTyping, true);

/** Whoever is in the middle of a sentence would press the first answer with the next blank, unread. */
function holdKeys(): void {
  if (performance.now() - typedAt > PAUSE) return;
  const swallow = (event: KeyboardEvent) => {
    if (!isText(event) && event.key !== 'Enter') return;
    event.preventDefault();
    event.stopImmediatePropagation();
    clearTimeout(timer);
    timer = setTimeout(resumeKeys, PAUSE);
  };
  resumeKeys = () => {
    clearTimeout(timer);
    window.removeEventListener('keydown', swallow, true);
    window.removeEventListener('keyup', swallow, true);
  };
  let timer = setTimeout(resumeKeys, PAUSE);
  window.addEventListener('keydown', swallow, true);
  window.addEventListener('keyup', swallow, true);
}

export const alert = makeAlert((next) => {
  resumeKeys();
  if (next) {
    holdKeys();
    getRoot('dialog').render(<AlertDialog alert={next} />);
  }
  // Gone before the pressed button is told.
  else flushSync(() => getRoot('dialog').render(null));
});

const toasts: { text: string; time: number }[] = [];

export function toast(text: string, duration: 'short' | 'long' = 'short'): void {
  toasts.push({ text, time: duration === 'long' ? 3500 : 2000 });
  if (toasts.length === 1) showToast();
}

function showToast(): void {
  const [first] = toasts;
  getRoot('toast').render(first ? <Toast text={first.text} /> : null);
  if (!first) return;
  setTimeout(() => {
    toasts.shift();
    showToast();
  }, first.time);
}
