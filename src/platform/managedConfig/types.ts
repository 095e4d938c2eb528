import type { Off } from '../common';

export type Config = Record<string, string>;

export interface ManagedConfigModule {
  /** Rejects only when there is a configuration that cannot be read. */
  getConfig(): Promise<Config>;
  getCachedConfig(): Config;
  onChange(listener: (config: Config) => void): Off;
  isDeviceSecure(): Promise<boolean>;
  isDeviceTrusted(): Promise<boolean>;
  supportsFaceId(): Promise<boolean>;
  /** Rejects ("cancelled") when the person refuses or fails. */
  authenticate(options: { reason: string; fallbackToPasscode: boolean; suppressEnterPassword: boolean }): Promise<void>;
  openSecuritySettings(): void;
  quitApp(): void;
  blurAppScreen(on: boolean): void;
}

export interface ManagedConfigTesting {
  set(config: Config): void;
  device(state: { secure?: boolean; trusted?: boolean; authenticates?: boolean }): void;
}

declare global {
  interface PlatformTestHooks {
    managedConfig?: ManagedConfigTesting;
  }
}
