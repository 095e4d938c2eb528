import type { Off } from '../common';

export interface LinkingModule {
  /** Answers each launching link once. */
  getInitialURL(): Promise<string | null>;
  onUrl(listener: (event: { url: string }) => void): Off;
  canOpenURL(url: string): Promise<boolean>;
  /** Rejects ("refused") for a scheme that is not allowed. */
  openURL(url: string): Promise<void>;
  /** Whether a page surely shows in a `WebView`. In a browser other sites may forbid it, and many do. */
  showsInside(url: string): boolean;
  openSettings(): void;
  /** Replaces the schemes allowed besides http, https, mailto, tel and sms. */
  allowSchemes(schemes: string[]): void;
}

export interface LinkingTesting {
  receive(url: string): void;
}
