import type { Off } from '../common';

export interface ConnectivityModule {
  isConnected(): Promise<boolean>;
  /** What the device said last, at once. */
  wasConnected(): boolean;
  /** Each listener hears the current value right after subscribing, then only changes. */
  onChange(listener: (connected: boolean) => void): Off;
}

export interface ConnectivityTesting {
  /** null gives the word back to the browser. */
  set(connected: boolean | null): void;
}
