import type { Turn } from './secure-store';

const WANTED = 'wanted';
const TAKEN = 'taken';

/**
 * Several pages can show the app, and one of them writes what they share. Whoever wants to write asks for the turn; the
 * page that has it finishes and steps back. A page that is closed gives it up by itself.
 */
export async function openTurn(name: string): Promise<Turn> {
  const pages = new BroadcastChannel(`${name}-turn`);
  let isMine = false;
  let giveUp = () => {};
  let taking: Promise<void> | null = null;
  let listener: Parameters<Turn['follow']>[0] = { begin: async () => {}, end: async (stepBack) => stepBack() };

  const untilGivenUp = () =>
    new Promise<void>((resolve) => {
      giveUp = resolve;
    });

  await new Promise<void>((ready) => {
    navigator.locks.request(name, { ifAvailable: true }, (lock) => {
      isMine = lock !== null;
      ready();
      return isMine ? untilGivenUp() : undefined;
    });
  });

  async function wait(): Promise<void> {
    await new Promise<void>((resolve, reject) => {
      navigator.locks
        .request(name, async () => {
          await listener.begin();
          isMine = true;
          resolve();
          // Others may have asked in the meantime, when nobody could hear them.
          pages.postMessage(TAKEN);
          await untilGivenUp();
        })
        .catch(reject);
      pages.postMessage(WANTED);
    });
  }

  function take(): Promise<void> {
    if (isMine) return Promise.resolve();
    taking ??= wait().finally(() => {
      taking = null;
    });
    return taking;
  }

  pages.onmessage = ({ data }) => {
    if (data === TAKEN && taking) pages.postMessage(WANTED);
    if (data !== WANTED || !isMine) return;
    const stepBack = () => {
      isMine = false;
      giveUp();
    };
    void listener.end(stepBack);
  };

  return {
    isMine: () => isMine,
    take,
    follow(next) {
      listener = next;
    },
  };
}

/** Calls back when the person turns to this page, now or later. */
export function onTurnedTo(callback: () => void): void {
  const check = () => {
    if (document.visibilityState === 'visible') callback();
  };
  window.addEventListener('focus', check);
  document.addEventListener('visibilitychange', check);
  check();
}
