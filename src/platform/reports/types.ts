import type { Off } from '../common';

export type Breadcrumb = { category: string; level?: string; message: string; data?: object };

/** No call ever throws, and nothing is sent before `start`. */
export type Crash = {
  start(dsn: string, options: object): void;
  captureException(error: unknown, options: { logger: string }): void;
  captureMessage(text: string, options: { logger: string }): void;
  setUser(context: object): void;
  setExtra(context: object): void;
  setTags(context: object): void;
  addBreadcrumb(breadcrumb: Breadcrumb): void;
  onScriptError(listener: (error: unknown, isFatal: boolean) => void): Off;
  onNativeError(listener: (text: string) => void): Off;
  testCrash(side: 'script' | 'native'): void;
};

export type Analytics = {
  identify(record: object): void;
  track(record: object): void;
  screen(record: object): void;
};

export type NativeMetrics = {
  appReload: number;
  processPackagesStart: number;
  processPackagesEnd: number;
  appContentAppeared: number;
};

export interface ReportsModule {
  readonly crash: Crash;
  createAnalytics(options: { writeKey: string; flushAt: number; flushInterval: number }): Analytics;
  onNativeMetrics(listener: (metrics: NativeMetrics) => void): Off;
}

export type SentReport = { kind: 'crash' | 'analytics'; url: string; body: unknown };

export interface ReportsTesting {
  /** What went out, or would have gone out from a page that serves people. */
  sent(): SentReport[];
}
