import { Listeners, PlatformError } from '../common';
import type { Transfer } from './types';

export const DEFAULT_TIMEOUT = 10000;

const running = new Set<Transfer<unknown>>();

type Progress = (done: number, total: number) => void;

/** Runs a transfer that ends early when its signal says so, and tells a cancelled one from a failed one. */
export function startTransfer<T>(run: (signal: AbortSignal, progress: Progress) => Promise<T>): Transfer<T> {
  const listeners = new Listeners<[done: number, total: number]>();
  const controller = new AbortController();
  const promise = run(controller.signal, (done, total) => listeners.emit(done, total)).catch((error: unknown) => {
    if (controller.signal.aborted) throw new PlatformError('cancelled');
    throw error instanceof PlatformError ? error : new PlatformError('network', 'The transfer failed.');
  });
  const transfer: Transfer<T> = {
    promise,
    onProgress: (listener) => listeners.add(listener),
    async cancel() {
      controller.abort();
      await promise.catch(() => {});
    },
  };
  running.add(transfer);
  const ended = () => running.delete(transfer);
  promise.then(ended, ended);
  return transfer;
}

/** Resolves when nothing is on its way any more. */
export async function cancelTransfers(): Promise<void> {
  await Promise.all([...running].map((transfer) => transfer.cancel()));
}

/** A page or an error record in place of the file that was asked for. */
export function isTextType(contentType: string | undefined): boolean {
  return /^\s*(text\/|application\/(json|xml|xhtml))/i.test(contentType ?? '');
}
