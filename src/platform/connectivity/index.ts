import { addNetworkStateListener, getNetworkStateAsync, type NetworkState } from 'expo-network';
import type { Off } from '../common';

export type * from './types';

let lastKnown = true;

// A phone that does not know yet counts as connected: a wrong "offline" would keep the app from trying.
function isOn(state: NetworkState): boolean {
  lastKnown = state.isConnected !== false;
  return lastKnown;
}

export const wasConnected = (): boolean => lastKnown;

export async function isConnected(): Promise<boolean> {
  return getNetworkStateAsync().then(isOn, () => true);
}

export function onChange(listener: (connected: boolean) => void): Off {
  let last: boolean | null = null;
  let removed = false;
  const tell = (connected: boolean) => {
    if (removed || connected === last) return;
    last = connected;
    listener(connected);
  };
  const subscription = addNetworkStateListener((state) => tell(isOn(state)));
  isConnected().then((connected) => {
    // A change that came in the meantime is newer than this answer.
    if (last === null) tell(connected);
  });
  return {
    remove() {
      removed = true;
      subscription.remove();
    },
  };
}
