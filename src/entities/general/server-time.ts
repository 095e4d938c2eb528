import type { StoreState } from '@/store/state';

/**
 * What the server's clock showed when this device's clock showed `time`, or somewhat less: whoever asks for what has
 * changed since then misses nothing. It goes back from the newest time that the server gave, since the clock of this
 * device may be wrong, but runs as fast as any. 0 while the server has given none.
 */
export function toServerTime(state: StoreState, time: number): number {
  const newest = Math.max(0, ...Object.values(state.entities.posts.lastPostTimes));
  return Math.max(0, newest - Math.max(0, Date.now() - time));
}
