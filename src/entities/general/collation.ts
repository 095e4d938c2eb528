import { General } from '@/client/constants/general';

const collators = new Map<string, Intl.Collator>();

function createCollator(locale: string): Intl.Collator {
  try {
    return new Intl.Collator(locale, { numeric: true });
  } catch {
    // The locale comes from a user record and may be no valid one.
    return new Intl.Collator(undefined, { numeric: true });
  }
}

/** Compares by the locale's alphabet, and numbers inside the texts by their value. */
export function compareTexts(locale: string | undefined, a: string, b: string): number {
  const key = locale || General.DEFAULT_LOCALE;
  let collator = collators.get(key);
  if (!collator) {
    collator = createCollator(key);
    collators.set(key, collator);
  }
  return collator.compare(a, b);
}
