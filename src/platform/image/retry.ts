import { useEffect, useReducer } from 'react';
import { Listeners } from '../common';

const retries = new Listeners();

/** Asks again for every picture that could not be had. To be called when the connection is back. */
export function retryPictures(): void {
  retries.emit();
}

/** Counts how often a missing picture is to be asked for again; whoever loads it does so at each new number. */
export function useAttempt(isMissing: boolean): number {
  const [attempt, tryAgain] = useReducer((count: number) => count + 1, 0);
  useEffect(() => (isMissing ? retries.add(tryAgain).remove : undefined), [isMissing]);
  return attempt;
}
