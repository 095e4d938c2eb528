import { postShared } from './post';
import type { ShareTargetModule } from './types';

/** One share makes one post at most, however often it is tried. */
export function makeClose(end: (outcome: 'posted' | 'cancelled') => void): ShareTargetModule['close'] {
  const startedAt = Date.now();
  let posting: { done: Promise<void>; stop: AbortController } | null = null;

  return async (payload) => {
    if (!payload) {
      posting?.stop.abort();
      end('cancelled');
      return;
    }
    if (!posting) {
      const stop = new AbortController();
      const done = postShared(payload, `${payload.currentUserId}:${startedAt}`, stop.signal).then(
        () => {
          if (!stop.signal.aborted) end('posted');
        },
        (error: unknown) => {
          posting = null;
          throw error;
        },
      );
      posting = { done, stop };
    }
    await posting.done;
  };
}
