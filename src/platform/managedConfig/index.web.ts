import { exposeTesting, isRecord, Listeners, type Off, PlatformError, testingAtLoad } from '../common';
import { leaveAtOnce } from '../leaving';
import type { Config, ManagedConfigTesting } from './types';

export type * from './types';

const changes = new Listeners<[config: Config]>();
const atLoad = testingAtLoad('managedConfig');
const phone = { secure: true, trusted: true, authenticates: true, ...(isRecord(atLoad.device) && atLoad.device) };
let config: Config = texts(atLoad.config);

function texts(value: unknown): Config {
  if (!isRecord(value)) return {};
  return Object.fromEntries(Object.entries(value).map(([key, entry]) => [key, String(entry)]));
}

export async function getConfig(): Promise<Config> {
  return config;
}

export function getCachedConfig(): Config {
  return config;
}

export function onChange(listener: (config: Config) => void): Off {
  return changes.add(listener);
}

export async function isDeviceSecure(): Promise<boolean> {
  return phone.secure;
}

export async function isDeviceTrusted(): Promise<boolean> {
  return phone.trusted;
}

export async function supportsFaceId(): Promise<boolean> {
  return false;
}

export async function authenticate(_options: object): Promise<void> {
  if (!phone.authenticates) throw new PlatformError('cancelled');
}

export function openSecuritySettings(): void {}

/** A page cannot close itself; it leaves for an empty one. */
export function quitApp(): void {
  leaveAtOnce(() => location.replace('about:blank'));
}

export function blurAppScreen(_on: boolean): void {}

export const testing: ManagedConfigTesting = exposeTesting('managedConfig', {
  set(next: Config) {
    config = next;
    changes.emit(next);
  },
  device(state: Partial<typeof phone>) {
    Object.assign(phone, state);
  },
});
