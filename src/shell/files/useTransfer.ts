import { useSyncExternalStore } from 'react';
import { get, subscribe, type TransferState } from '@/shell/files/transfers';

/** Follows the transfer of a file, also one that another view has started. */
export const useTransfer = (id: string): TransferState | undefined => useSyncExternalStore(subscribe, () => get(id));
