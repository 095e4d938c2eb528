import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';

type Timer = ReturnType<typeof setTimeout>;

const real = { setTimeout: globalThis.setTimeout, setInterval: globalThis.setInterval };
let isRunning = false;
let ends: (() => void)[] = [];

/** Android's engine reads no other texts than those that it writes itself. */
const READABLE = /^\d{4}-\d\d|^\w{3},? [\w ]+ \d\d:\d\d:\d\d GMT/;
const PhoneDate = new Proxy(Date, {
  construct(own, args, target) {
    const isUnread = typeof args[0] === 'string' && !READABLE.test(args[0]);
    return Reflect.construct(own, isUnread ? [Number.NaN] : args, target);
  },
});

/** A question of the system, which lies over the app. */
type Dialog = { title: string; answer(button: string): void; lose(): void };

const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'phone-')).replaceAll('\\', '/');

/** What a phone keeps when the app ends, what it is told from outside, and how the app comes to its end. */
export const phone = {
  /** The app's own folders. */
  folder,
  /** What the person picks when asked for a file. */
  picture: `${folder}/me.png`,
  keychain: new Map<string, string>(),
  cookies: new Map<string, string>(),
  plainTexts: new Map<string, string>(),
  encryptedStores: new Map<string, Map<string, string>>(),
  /** The app writes at its leisure, and the system gives it that time before it ends it. */
  hasStored: (text: string): boolean =>
    [...phone.encryptedStores.values()].some((store) => [...store.values()].some((kept) => kept.includes(text))),
  isOnline: true,
  isInFront: true,
  dialog: null as Dialog | null,
  /** How the clock and the signs above the app are drawn. */
  barStyle: 'default',
  /** What has opened the window, until the app has asked. */
  link: null as string | null,
  /** What the system says of the tap that started the app. */
  tapped: null as object | null,
  /** A notification of the server lies on the phone, and a tap on it starts the app. */
  tap(data: Record<string, string>): object {
    phone.tapped = {
      actionIdentifier: 'expo.modules.notifications.actions.DEFAULT',
      notification: { date: Date.now(), request: { identifier: 'push', content: { data }, trigger: { type: 'push' } } },
    };
    return phone.tapped;
  },

  /** The system has ended the app behind its gallery: what was picked there is handed over at the next start. */
  pickedLate: null as object | null,

  /** What another app has shared into this one. */
  shared: [] as { value: string; shareType: string; mimeType: string }[],

  /** Native functions that the app called and nobody plays. A test must find none. */
  missing: new Set<string>(),

  /** What is to stop when the app is killed: its timers, requests and sockets. */
  atEnd(end: () => void): void {
    if (isRunning) ends.push(end);
    else end();
  },

  start(): void {
    isRunning = true;
    const untilEnd =
      <A extends unknown[]>(set: (...args: A) => Timer) =>
      (...args: A) => {
        const timer = set(...args);
        phone.atEnd(() => clearTimeout(timer));
        return timer;
      };
    Object.assign(globalThis, {
      Date: PhoneDate,
      setTimeout: untilEnd(real.setTimeout),
      setInterval: untilEnd(real.setInterval),
    });
  },

  /** What the app still had in hand starts nothing any more. */
  kill(): void {
    isRunning = false;
    for (const end of ends) end();
    ends = [];
  },
};

/** On Windows a path begins with its drive: "C:/a" has the address "file:///C:/a". */
export const fileOf = (uri: string): string => decodeURIComponent(uri.replace(/^file:\/\/(\/(?=\w:))?/, ''));
