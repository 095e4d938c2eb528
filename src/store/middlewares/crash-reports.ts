import type { AppStore } from '@/common/store-holder';

export const LOGGER_JAVASCRIPT_WARNING = 'javascript_warning';

export type CrashReports = {
  captureMessage(message: string, logger: string, store: AppStore): void;
  captureException(error: unknown, logger: string, store: AppStore): void;
  cleanUrlForLogging(url: string): string;
};

let reports: CrashReports | null = null;

/** The reports name the user and the server, which the store itself does not know how to read. */
export function setCrashReports(next: CrashReports): void {
  reports = next;
}

export function getCrashReports(): CrashReports | null {
  return reports;
}
