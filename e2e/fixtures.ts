import { test as base, expect, type Page } from '@playwright/test';
import { type StartedServer, startServer, type TestServer } from '../server/test-client';
import { appTesting } from './helpers';

export const test = base.extend<{ app: Page; seeded: undefined }, { server: TestServer }>({
  /** The worker's own local server, with its test controls. */
  server: [
    // biome-ignore lint/correctness/noEmptyPattern: Playwright reads the names of the fixtures from the pattern.
    async ({}, use) => {
      const web = process.env.BREVLO_WEB;
      if (!web) throw new Error('Start the browser tests with "npm run test:e2e".');
      const server: StartedServer = await startServer(web);
      await use(server);
      await server.stop();
    },
    { scope: 'worker' },
  ],

  seeded: [
    async ({ server }, use) => {
      await server.reset();
      await use(undefined);
    },
    { auto: true },
  ],

  /** The app with its first screen. Tests that need another start open `page` themselves. */
  app: async ({ page, server }, use) => {
    await page.goto(server.url);
    await appTesting(page);
    await use(page);
  },

  baseURL: async ({ server }, use) => use(server.url),
});

export { expect };
