export type Os = 'android' | 'ios';
export type Insets = { top: number; bottom: number; left: number; right: number };
export type Locale = { languageCode: string; countryCode: string };

export type DeviceDetails = {
  brand: string;
  deviceId: string;
  deviceType: string;
  isEmulator: boolean;
  manufacturer: string;
  maxMemory: number;
  systemName: string;
};

/** The constants never change in a process: first states, headers and style units read them once. */
export interface DeviceModule {
  readonly os: Os;
  readonly isAndroid: boolean;
  readonly osVersion: string;
  readonly apiLevel: number;
  select<T>(by: { android?: T; ios?: T; default?: T }): T | undefined;
  readonly appName: string;
  readonly bundleId: string;
  readonly appVersion: string;
  readonly buildNumber: string;
  readonly isTablet: boolean;
  readonly hasNotch: boolean;
  readonly model: string;
  /** The safe area at start. */
  readonly insets: Insets;
  /** The person's languages, the preferred one first. */
  readonly locales: Locale[];
  /** Read afresh at each call: the person may travel. */
  timeZone(): string;
  userAgent(): Promise<string>;
  details(): Promise<DeviceDetails>;
}

export interface DeviceTesting {
  /** Sends the toolkit's AppState the way a phone would. */
  setAppState(state: 'background' | 'active'): void;
}
