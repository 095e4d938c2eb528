export type Package = { appVersion: string; label: string; isPending: boolean };

export interface HotUpdateModule {
  /** Tells that the running package works, so that it is not rolled back. */
  notifyReady(): void;
  sync(options: {
    installMode: 'nextRestart' | 'nextSuspend';
    minimumBackgroundSeconds?: number;
  }): Promise<'installed' | 'upToDate' | 'failed'>;
  getPackage(which: 'pending' | 'running' | 'latest'): Promise<Package | null>;
  restart(onlyIfPending: boolean): void;
}

export type PackageSet = { pending?: Package | null; running?: Package | null; latest?: Package | null };

export interface HotUpdateTesting {
  setPackages(packages: PackageSet): void;
}
