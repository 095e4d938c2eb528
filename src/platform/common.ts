export type Fn = () => void;
export type Off = { remove(): void };

export type PlatformErrorCode =
  'missing' | 'cancelled' | 'denied' | 'refused' | 'notShown' | 'status' | 'network' | 'outdated';

/** The one error of the platform layer. Callers test `code` or `cancelled`, never the text. */
export class PlatformError extends Error {
  readonly code: PlatformErrorCode;
  readonly cancelled: boolean;

  constructor(code: PlatformErrorCode, message: string = code) {
    super(message);
    this.name = 'PlatformError';
    this.code = code;
    this.cancelled = code === 'cancelled';
  }
}

/** The listeners of one event. One that throws is reported and stops neither the others nor the module. */
export class Listeners<A extends unknown[] = []> {
  private entries: { listener: (...args: A) => void }[] = [];

  get size(): number {
    return this.entries.length;
  }

  add(listener: (...args: A) => void): Off {
    const entry = { listener };
    this.entries.push(entry);
    return {
      remove: () => {
        this.entries = this.entries.filter((other) => other !== entry);
      },
    };
  }

  emit(...args: A): void {
    for (const entry of [...this.entries]) {
      // A listener may have removed one that has not been called yet.
      if (this.entries.includes(entry)) callSafely(entry.listener, ...args);
    }
  }
}

/** Calls a function that is not ours: what it throws goes to the console and no further. */
export function callSafely<A extends unknown[]>(listener: (...args: A) => unknown, ...args: A): void {
  try {
    listener(...args);
  } catch (error) {
    console.error(error);
  }
}

declare global {
  var BREVLO_CONFIG: { testing?: boolean; [key: string]: unknown } | undefined;
  /** A module may name the type of its hooks here, for the tests. */
  interface PlatformTestHooks {
    [name: string]: object | undefined;
  }
  var platformTesting: PlatformTestHooks | undefined;
}

/** Test hooks are live only in a page that was served for tests, so that one build serves users and tests. */
export function isTesting(): boolean {
  return globalThis.BREVLO_CONFIG?.testing === true;
}

/** Puts a module's test hooks at `window.platformTesting.<name>` and gives them back for the module to export. */
export function exposeTesting<T extends object>(name: string, hooks: T): T {
  if (isTesting()) {
    globalThis.platformTesting ??= {};
    globalThis.platformTesting[name] = hooks;
  }
  return hooks;
}

/** What a test has laid down for a module before the page loaded; empty outside tests. */
export function testingAtLoad(name: string): Record<string, unknown> {
  if (!isTesting() || typeof sessionStorage === 'undefined') return {};
  try {
    const all: unknown = JSON.parse(sessionStorage.getItem('platformTesting') ?? '{}');
    const own = isRecord(all) ? all[name] : undefined;
    return isRecord(own) ? own : {};
  } catch {
    return {};
  }
}

export function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

/** Whether the key belongs to a word that is composed from several keys. Safari tells only by the code that it is the last one. */
export const isComposing = (event: KeyboardEvent): boolean => event.isComposing || event.keyCode === 229;
