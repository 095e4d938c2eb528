type Listener = (...args: never[]) => void;

const listeners = new Map<string, readonly Listener[]>();

/**
 * Tells parts of the app that do not know each other what has happened. Listeners run in the order in which they were
 * added; one that throws is reported and does not stop the others.
 */
export const EventEmitter = {
  /** Answers a function that takes the listener off again. */
  on(event: string, listener: Listener): () => void {
    listeners.set(event, [...(listeners.get(event) ?? []), listener]);
    return () => EventEmitter.off(event, listener);
  },

  off(event: string, listener: Listener): void {
    const current = listeners.get(event) ?? [];
    const index = current.lastIndexOf(listener);
    if (index >= 0) listeners.set(event, [...current.slice(0, index), ...current.slice(index + 1)]);
  },

  emit(event: string, ...args: unknown[]): void {
    for (const listener of listeners.get(event) ?? []) {
      try {
        Reflect.apply(listener, undefined, args);
      } catch (error) {
        console.error(error);
      }
    }
  },
};
