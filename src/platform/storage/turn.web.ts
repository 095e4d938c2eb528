import type { Turn } from './secure-store';

const WANTED = 'wanted';
const HEARD = 'heard';
const TAKEN = 'taken';

/** A page that is alive answers at once, also while it writes. It is asked a second time, since this one may be busy itself. */
const ANSWER_TIME = 2000;

/**
 * Several pages can show the app, and one of them writes what they share. Whoever wants to write asks for the turn; the
 * page that has it finishes and steps back. A page that is closed gives it up by itself, and one that hangs loses it.
 */
export async function openTurn(name: string): Promise<Turn> {
  const pages = new BroadcastChannel(`${name}-turn`);
  /** Whether this page has been given the turn. It counts once `begin` is through. */
  let isHeld = false;
  let isMine = false;
  let giveUp = () => {};
  let taking: Promise<void> | null = null;
  let listener: Parameters<Turn['follow']>[0] = { begin: async () => {}, end: async () => leave() };

  const untilGivenUp = () =>
    new Promise<void>((resolve) => {
      giveUp = resolve;
    });
  const lose = () => {
    isHeld = false;
    isMine = false;
  };
  const leave = () => {
    if (!isMine) return;
    lose();
    giveUp();
  };

  await new Promise<void>((ready) => {
    navigator.locks
      .request(name, { ifAvailable: true }, (lock) => {
        isHeld = lock !== null;
        isMine = isHeld;
        ready();
        return isMine ? untilGivenUp() : undefined;
      })
      .catch(lose);
  });

  let answering: ReturnType<typeof setTimeout> | undefined;
  let takeAway = () => {};

  function ask(times = 2): void {
    clearTimeout(answering);
    answering = setTimeout(() => (times > 1 ? ask(times - 1) : takeAway()), ANSWER_TIME);
    pages.postMessage(WANTED);
  }

  function wait(): Promise<void> {
    return new Promise((resolve, reject) => {
      const use = async () => {
        clearTimeout(answering);
        isHeld = true;
        await listener.begin();
        // Another page may have taken it away.
        if (!isHeld) return;
        isMine = true;
        resolve();
        // Others may have asked in the meantime, when nobody could hear them.
        pages.postMessage(TAKEN);
        await untilGivenUp();
      };
      const fail = (error: unknown) => {
        lose();
        reject(error);
      };
      const queued = new AbortController();
      takeAway = () => {
        queued.abort();
        navigator.locks.request(name, { steal: true }, use).catch(fail);
      };
      navigator.locks.request(name, { signal: queued.signal }, use).catch((error) => {
        if (!queued.signal.aborted) fail(error);
      });
      ask();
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
    if (data === TAKEN && taking) ask();
    if (data === HEARD) clearTimeout(answering);
    if (data !== WANTED || !isHeld) return;
    pages.postMessage(HEARD);
    if (isMine) void listener.end();
  };

  return {
    isMine: () => isMine,
    take,
    leave,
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
