import { defineConfig } from '@playwright/test';

export default defineConfig({
  testDir: 'e2e',
  // For a busy machine. A test that passes does not wait for it.
  timeout: 180_000,
  expect: { timeout: 30_000 },
  fullyParallel: true,
  workers: 4,
  forbidOnly: Boolean(process.env.CI),
  // Playwright names a test that needed its second try as flaky.
  retries: process.env.CI ? 1 : 0,
  use: {
    viewport: { width: 390, height: 844 },
    locale: 'en-US',
    timezoneId: 'Europe/Berlin',
    contextOptions: { reducedMotion: 'reduce' },
    launchOptions: { executablePath: process.env.CHROMIUM },
    screenshot: 'only-on-failure',
  },
});
