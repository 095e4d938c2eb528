import { perSession } from '@/common/per-session';

const lastOf = perSession(() => new Map<string, Promise<unknown>>());

/**
 * Sends a change once those that were sent before for the same things are answered, so that the newest is what holds in
 * the end. The first one is sent at once.
 */
export function inTurn<T>(things: readonly string[], send: () => Promise<T>): Promise<T> {
  const last = lastOf.current;
  const earlier = things.flatMap((thing) => last.get(thing) ?? []);
  const sending = earlier.length ? Promise.allSettled(earlier).then(send) : send();
  for (const thing of things) last.set(thing, sending);
  const forget = () => {
    for (const thing of things) if (last.get(thing) === sending) last.delete(thing);
  };
  sending.then(forget, forget);
  return sending;
}
