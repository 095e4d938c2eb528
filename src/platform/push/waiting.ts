import { Listeners, type Off } from '../common';

/** Events that come before anybody listens are kept for the first listener. */
export class WaitingListeners<A extends unknown[]> {
  private readonly listeners = new Listeners<A>();
  private waiting: A[] = [];

  add(listener: (...args: A) => void): Off {
    const off = this.listeners.add(listener);
    const early = this.waiting;
    this.waiting = [];
    for (const args of early) this.listeners.emit(...args);
    return off;
  }

  emit(...args: A): void {
    if (this.listeners.size) this.listeners.emit(...args);
    else this.waiting.push(args);
  }
}
