import type { Dict } from '@/client/records';
import { plainStore } from '@/platform/storage';

/** Earlier versions kept each top-level member of the state as plain text under a key of its own. */
export const LEGACY_PREFIX = 'brevlo-store:';

/** What an earlier version left behind. The keys are those whose members could be read. */
export async function getStoredState(): Promise<{ storeKeys: string[]; restoredState: Dict<unknown> }> {
  const storeKeys: string[] = [];
  const restoredState: Dict<unknown> = {};
  try {
    const keys = (await plainStore.getAllKeys()).filter((key) => key.startsWith(LEGACY_PREFIX));
    for (const [key, text] of keys.length ? await plainStore.multiGet(keys) : []) {
      const value = parse(text);
      if (value !== undefined) {
        storeKeys.push(key);
        restoredState[key.slice(LEGACY_PREFIX.length)] = value;
      }
    }
  } catch (error) {
    console.warn('The state of the earlier version could not be read', error);
  }
  return { storeKeys, restoredState };
}

function parse(text: string | null): unknown {
  try {
    return text === null ? undefined : JSON.parse(text);
  } catch {
    return undefined;
  }
}
