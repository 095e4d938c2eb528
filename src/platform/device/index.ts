import * as Application from 'expo-application';
import * as Device from 'expo-device';
import { getCalendars, getLocales } from 'expo-localization';
import { initialWindowMetrics } from 'react-native-safe-area-context';
import { expo } from '../../../app.json';
import type { DeviceDetails, Insets, Locale, Os } from './types';

export type * from './types';

// Taller than the plain status bar of any phone: the screen has a cut-out.
const NOTCH_TOP = 24;

export const os: Os = 'android';
export const isAndroid: boolean = true;
export const osVersion: string = Device.osVersion ?? '';
export const apiLevel: number = Device.platformApiLevel ?? 0;

export function select<T>(by: { android?: T; ios?: T; default?: T }): T | undefined {
  return 'android' in by ? by.android : by.default;
}

export const appName: string = Application.applicationName ?? expo.name;
export const bundleId: string = Application.applicationId ?? expo.android.package;
export const appVersion: string = Application.nativeApplicationVersion ?? expo.version;
export const buildNumber: string = Application.nativeBuildVersion ?? '';
export const isTablet: boolean = Device.deviceType === Device.DeviceType.TABLET;
export const model: string = Device.modelName ?? '';
export const insets: Insets = initialWindowMetrics?.insets ?? { top: 0, bottom: 0, left: 0, right: 0 };
export const hasNotch: boolean = insets.top > NOTCH_TOP;
export const locales: Locale[] = getLocales().map((locale) => ({
  languageCode: locale.languageCode ?? '',
  countryCode: locale.regionCode ?? '',
}));

export function timeZone(): string {
  return getCalendars()[0]?.timeZone ?? 'UTC';
}

export async function userAgent(): Promise<string> {
  // A model name may hold letters that a header must not.
  const phone = model.replace(/[^\x20-\x7e]/g, '');
  return `${appName}/${appVersion} (Android ${osVersion}; ${phone})`;
}

export async function details(): Promise<DeviceDetails> {
  return {
    brand: Device.brand ?? '',
    deviceId: Device.designName ?? '',
    deviceType: isTablet ? 'Tablet' : 'Handset',
    isEmulator: !Device.isDevice,
    manufacturer: Device.manufacturer ?? '',
    maxMemory: await Device.getMaxMemoryAsync().catch(() => -1),
    systemName: Device.osName ?? 'Android',
  };
}
