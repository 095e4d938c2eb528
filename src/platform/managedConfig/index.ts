import { isRootedExperimentalAsync } from 'expo-device';
import { ActivityAction, startActivityAsync } from 'expo-intent-launcher';
import {
  AuthenticationType,
  authenticateAsync,
  getEnrolledLevelAsync,
  SecurityLevel,
  supportedAuthenticationTypesAsync,
} from 'expo-local-authentication';
import { BackHandler } from 'react-native';
import { type Off, PlatformError } from '../common';
import type { Config } from './types';

export type * from './types';

// Reading the administrator's restrictions needs native code that no published module has: the phone counts as free.
const none: Config = {};

export async function getConfig(): Promise<Config> {
  return none;
}

export function getCachedConfig(): Config {
  return none;
}

export function onChange(_listener: (config: Config) => void): Off {
  return { remove() {} };
}

export async function isDeviceSecure(): Promise<boolean> {
  return (await getEnrolledLevelAsync().catch(() => SecurityLevel.NONE)) !== SecurityLevel.NONE;
}

export async function isDeviceTrusted(): Promise<boolean> {
  return !(await isRootedExperimentalAsync().catch(() => false));
}

export async function supportsFaceId(): Promise<boolean> {
  const types = await supportedAuthenticationTypesAsync().catch(() => null);
  return types?.includes(AuthenticationType.FACIAL_RECOGNITION) ?? false;
}

export async function authenticate(options: {
  reason: string;
  fallbackToPasscode: boolean;
  suppressEnterPassword: boolean;
}): Promise<void> {
  const result = await authenticateAsync({
    promptMessage: options.reason,
    disableDeviceFallback: !options.fallbackToPasscode,
  }).catch(() => null);
  if (!result?.success) throw new PlatformError('cancelled');
}

export function openSecuritySettings(): void {
  startActivityAsync(ActivityAction.SECURITY_SETTINGS).catch(() => {});
}

export function quitApp(): void {
  BackHandler.exitApp();
}

export function blurAppScreen(_on: boolean): void {}
