import { toast } from '../alert';
import { postShared } from './post';
import type { ShareTargetModule } from './types';

/** One share makes one post at most, however often it is tried. */
export function makeClose(end: (outcome: 'posted' | 'cancelled') => void): ShareTargetModule['close'] {
  const startedAt = Date.now();
  let isPosting = false;

  return (payload) => {
    if (!payload) {
      end('cancelled');
      return;
    }
    if (isPosting) return;
    isPosting = true;
    postShared(payload, `${payload.currentUserId}:${startedAt}`).then(
      () => end('posted'),
      () => {
        isPosting = false;
        toast('This could not be shared. Please try again.', 'long');
      },
    );
  };
}
