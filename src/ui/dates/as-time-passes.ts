import { AppState } from 'react-native';

const MINUTE = 60_000;

const all = new Set<() => void>();
const lookAgain = () => {
  for (const look of all) look();
};

// Whoever comes back to the app need not wait for the next minute.
AppState.addEventListener('change', lookAgain);

let timer: ReturnType<typeof setInterval> | undefined;

/** One timer for all that shows times, so that the page is laid out once for them. Answers what ends it. */
export function asTimePasses(look: () => void): () => void {
  all.add(look);
  timer ??= setInterval(lookAgain, MINUTE);
  return () => {
    all.delete(look);
    if (all.size) return;
    clearInterval(timer);
    timer = undefined;
  };
}
