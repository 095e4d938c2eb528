import type { BotRecord, Dict } from '@/client/records';
import type { StoreState } from '@/store/state';

// What the app tells callers outside its own screens.

/** By user id. */
export const getBotAccounts = (state: StoreState): Dict<BotRecord> => state.entities.bots.accounts;
