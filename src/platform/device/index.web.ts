import { expo } from '../../../app.json';
import { exposeTesting, isRecord, testingAtLoad } from '../common';
import type { DeviceDetails, DeviceTesting, Insets, Locale, Os } from './types';

export type * from './types';

// A test lays down another phone before the page loads; the constants never change afterwards.
const given = testingAtLoad('device');

function pick<T extends string | number | boolean>(name: string, fallback: T): T {
  const value = given[name];
  return isSameType(value, fallback) ? value : fallback;
}

function isSameType<T>(value: unknown, sample: T): value is T {
  return typeof value === typeof sample;
}

export const os: Os = 'android';
export const isAndroid: boolean = true;
export const osVersion: string = pick('osVersion', '14');
export const apiLevel: number = pick('apiLevel', 34);

export function select<T>(by: { android?: T; ios?: T; default?: T }): T | undefined {
  return 'android' in by ? by.android : by.default;
}

export const appName: string = expo.name;
export const bundleId: string = expo.android.package;
export const appVersion: string = pick('appVersion', expo.version);
export const buildNumber: string = pick('buildNumber', '1');
export const isTablet: boolean = pick('isTablet', false);
export const hasNotch: boolean = pick('hasNotch', false);
export const model: string = pick('model', 'Browser');
export const insets: Insets = readInsets(given.insets);
export const locales: Locale[] = readLocales(given.locales);

function readInsets(value: unknown): Insets {
  const side = (name: string) => {
    const size = isRecord(value) ? value[name] : undefined;
    return typeof size === 'number' ? size : 0;
  };
  return { top: side('top'), bottom: side('bottom'), left: side('left'), right: side('right') };
}

function readLocales(value: unknown): Locale[] {
  const tags = Array.isArray(value) ? value.filter((tag) => typeof tag === 'string') : [...(navigator.languages ?? [])];
  if (!tags.length) tags.push('en-US');
  return tags.map((tag) => {
    const parts = tag.split('-');
    return { languageCode: (parts[0] ?? '').toLowerCase(), countryCode: parts.slice(1).find(isCountry) ?? '' };
  });
}

// A tag may name a script between language and country: "zh-Hant-TW".
function isCountry(part: string): boolean {
  return /^([A-Z]{2}|\d{3})$/.test(part);
}

let zone = { name: '', askedAt: Number.NEGATIVE_INFINITY };

/** Asked for with each time that is shown, and slow to find out. */
export function timeZone(): string {
  const now = performance.now();
  if (now - zone.askedAt > 10_000) zone = { name: Intl.DateTimeFormat().resolvedOptions().timeZone, askedAt: now };
  return zone.name;
}

/** The browser tells its own, and refuses to be told. */
export async function userAgent(): Promise<string> {
  return '';
}

export async function details(): Promise<DeviceDetails> {
  return {
    brand: 'browser',
    deviceId: 'browser',
    deviceType: isTablet ? 'Tablet' : 'Handset',
    isEmulator: false,
    manufacturer: 'unknown',
    maxMemory: -1,
    systemName: 'Android',
  };
}

export const testing: DeviceTesting = exposeTesting('device', {
  setAppState(state: 'background' | 'active') {
    // The toolkit's AppState reads the page's visibility.
    const visibility = state === 'active' ? 'visible' : 'hidden';
    Object.defineProperty(document, 'visibilityState', { configurable: true, get: () => visibility });
    document.dispatchEvent(new Event('visibilitychange'));
  },
});
