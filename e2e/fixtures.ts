import { type ChildProcess, spawn } from 'node:child_process';
import { createInterface } from 'node:readline';
import { test as base, expect, type Page } from '@playwright/test';

/** The local server of one test worker, with its test controls. */
export type Server = { url: string };

async function startServer(): Promise<{ url: string; process: ChildProcess }> {
  const web = process.env.BREVLO_WEB;
  if (!web) throw new Error('Start the browser tests with "npm run test:e2e".');
  const args = ['node_modules/tsx/dist/cli.mjs', 'server/index.ts', '--port', '0', '--web', web, '--test'];
  const server = spawn(process.execPath, args, { stdio: ['ignore', 'pipe', 'pipe'] });
  const errors: string[] = [];
  server.stderr.on('data', (data: Buffer) => errors.push(data.toString()));
  for await (const line of createInterface({ input: server.stdout })) {
    if (line.startsWith('{"url"')) return { url: (JSON.parse(line) as Server).url, process: server };
  }
  throw new Error(`The local server did not start:\n${errors.join('')}`);
}

export const test = base.extend<{ app: Page }, { server: Server }>({
  server: [
    // biome-ignore lint/correctness/noEmptyPattern: Playwright reads the names of the fixtures from the pattern.
    async ({}, use) => {
      const { url, process: server } = await startServer();
      await use({ url });
      server.kill();
    },
    { scope: 'worker' },
  ],

  /** The app, freshly seeded and opened. Tests that need another start open `page` themselves. */
  app: async ({ page, server }, use) => {
    await fetch(`${server.url}/__test/reset`, { method: 'POST', body: '{}' });
    await page.goto(server.url);
    await use(page);
  },

  baseURL: async ({ server }, use) => use(server.url),
});

export { expect };
